// What is paid for or claimed reaches the server once, also where the connection closes without a byte of the answer.
#include "app/samples/server/LoginCalendars.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "protocol/competitive_play.h"
#include "protocol/endpoints/battle.h"
#include "protocol/live_ops_events.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/Ads/AdvertisementServiceOnline.h"
#include "source/Features/Alliance/AllianceCheckInService.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/BattleModes/RetryBattleService.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterPromotionService.h"
#include "source/Features/Crates/ISoloStarCrateService.h"
#include "source/Features/Gacha/IGacha.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/GiftGrab/GiftGrabService.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Features/Leaderboards/EventLeaderboardServiceOnline.h"
#include "source/Features/Leaderboards/LeaderboardServiceOnline.h"
#include "source/Features/LiveOps/PeriodicRewardOnline.h"
#include "source/Features/LoginCalendar/LoginCalendarService.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Features/Profile/PlayerProfileService.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Features/StatBoosts/TuneUpsService.h"
#include "source/Features/Store/StoreService.h"
#include "source/Features/Teams/TeamTabsService.h"
#include "source/Features/Tower/EnduranceTowerService.h"
#include "source/Features/Zaph/ZaphEventServiceOnline.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/IBattleLog.h"
#include "tests/support/LostAnswers.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/TestBattle.h"

namespace Quib {
namespace {

// Sends calls that pay for, claim or change something while their answers are lost or late, and
// checks that the server gets them once and that the game then reads what the player has. The
// tables pair the path of a call with a function that makes the game send it, mostly through a
// service that Of looks up. Two tests go through the first table one deed at a time, so that a
// count belongs to one deed; the last one sends the second table together to a slow server. Of
// throws if the service isn't of the type asked for.
template <class Key, class T = Key>
T& Of() {
  return dynamic_cast<T&>(*PlayedGame::Service<Key>());
}

// Takes the first stage of the first campaign. The campaigns have to be loaded, as at(0) throws on
// an empty list.
std::shared_ptr<StageInfo> AnyStage() {
  const auto& campaign = Of<BattleModeServiceOnline>().GetCampaigns().at(0);
  return campaign->Chapters.at(0)->Acts.at(0)->Stages.at(0);
}

// Do is a plain function pointer, so a deed can't capture anything. It looks its service up when
// it is called, which lets the table exist before the game is started.
struct Deed {
  const char* Path;  // the path of its call
  void (*Do)();      // the server refuses most of them, which doesn't matter: the test counts calls
};
constexpr Deed _deeds[] = {
    {"/crate/v1/handleDeliveries", [] { Of<InventoryService>().RefreshCrateSlots(); }},
    {"/recipe/processUnlockCharacterRecipe", [] { Of<InventoryService>().RequestUnlockCharacter("ember", "none"); }},
    {"/gadgets/updatePlayerGadgets",
     [] {
       auto& gadgets = Of<GadgetService>();
       // A favourite is added first so that the update has a change to send. The player needs at
       // least one gadget, or at(0) throws.
       gadgets.AddFavorite(gadgets.GetPlayerGadgets().at(0)->PlayerItemId);
       gadgets.RequestUpdateGadgets();
     }},
    {"/advancedTuneUps/collectAtoms", [] { Of<TuneUpsService>().RequestCollectAtomsRequest({}, {}); }},
    {"/statboost/refund", [] { Of<StatBoostServiceOnline>().RequestRefund("none", {}); }},
    {"/statboost/upgrade",
     [] {
       auto& boosts = Of<StatBoostServiceOnline>();
       // The upgrade is sent from the callback of another request, so it reaches the server some
       // frames after the deed has returned. The capture stays valid because boosts refers to the
       // service itself, not to a local copy.
       boosts.RequestGet([&boosts](const auto&, const auto&) { boosts.Upgrade({}, "none", "none", 0, 1); });
     }},
    {"/recipe/processOpenMultiGachaRecipe", [] { Of<IGacha>().OpenGacha("none", "none", 0); }},
    {"/store/purchaseConversionProductByContextual",
     [] { Of<StoreService>().PurchaseConversionProduct({.MessageId = "none"}, {}); }},
    {"/solocrate/claim", [] { Of<ISoloStarCrateService>().ClaimClaimSoloStarCrate("none", {}, {}); }},
    {"/battlelog/claim",
     [] {
       // An entry without any data is enough, as the call has to be sent but not to succeed.
       const auto defence =
           std::make_shared<PlayerItemCompetitivePlayDefenseLog>(Client::TPlayerCompetitivePlayDefenseLogEntry());
       Of<IBattleLog>().ClaimDefenderReward(defence, {}, {});
     }},
    {"/battle/uploadClientLog",
     [] {
       const auto battle = std::make_shared<Battle::BattleInstance>(Battle::Support::MakeBattleData({{}}, {{}}, 1));
       Of<IBattleLog>().LogBattle(battle, false, "none");
     }},
    {"/name/buyChangePlayerName", [] { Of<PlayerProfileService>().BuyChangePlayerName("none", {}); }},
    {"/loginCalendar/claim", [] { Of<LoginCalendarService>().RequestClaim("my_week"); }},
    {"/giftGrab/enter", [] { Of<GiftGrabService>().RequestEnter({}, 0, {}); }},
    {"/giftGrab/hit", [] { Of<GiftGrabService>().RequestHitCard(0, "none", {}, {}); }},
    {"/arena/subscribe", [] { Of<ArenaTournamentService>().RequestArenaSubscribe("none", {}, {}, {}); }},
    {"/battlePass/claimAllQuests",
     [] {
       auto& events = Of<EventQuestServiceOnline>();
       // Where the player has no battle pass, an empty one takes its place, so that the claim has
       // an event to work with. One that is already there is kept.
       if (!events.BattlePass) events.BattlePass = std::make_shared<EventQuestInfo>(Client::TQuestLiveOpsEvent());
       events.ClaimAllBattlePassQuests({}, {});
     }},
    {"/quests2/claim",
     [] {
       auto& goals = Of<DailyGoalsAndQuestsService>();
       goals.ClaimQuest(goals.CachedDailyGoals.at(0), {});
       // Choosing the quest and carrying out the claim are two steps, but together they may send
       // one request. The daily goals must be in the cache by then, or at(0) above throws.
       goals.ExecuteClaim();
     }},
    {"/reward/periodic/executeScheduledPeriodicReward",
     [] {
       const auto rewards = Of<GameItemService>().GetGameItemsByType(GameItemType::PeriodicReward);
       const auto reward = std::dynamic_pointer_cast<GIPeriodicReward>(rewards.at(0));
       // The amount is set to 0 so that CheckAndClaim finds the reward still to be claimed. The
       // catalogue has to hold a periodic reward, as the pointer from the cast is used without a
       // check.
       Of<InventoryService>().SetItemAmount(reward->RewardItemId(), 0);
       // This service is registered under its interface but used as the class behind it, which is
       // why Of gets two types here.
       Of<IPeriodicReward, PeriodicRewardOnline>().CheckAndClaim(reward);
     }},
    {"/alliance/join", [] { Of<AllianceServiceOnline>().JoinAlliance("none", {}, {}); }},
    {"/alliance/promoteMember", [] { Of<AllianceServiceOnline>().Promote("none", {}, {}); }},
    {"/allianceCheckIn/claimAndCheckIn", [] { Of<AllianceCheckInService>().RequestClaimOrCheckIn("none", {}, {}); }},
    {"/zaph/alliance/claimBossAchievement",
     [] { Of<ZaphEventServiceOnline>().ClaimBattleAchievement("none", "none", {}, {}); }},
    {"/enduranceTower/revive", [] { Of<EnduranceTowerService>().RequestHeal({}, {}, {}); }},
    {"/ads/claimPlacement", [] { Of<AdvertisementServiceOnline>().GetVideoReward({}, {}, {}); }},
    {"/alliancewar/enlist", [] { Of<AllianceWarsServiceOnline>().Enlist("none", {}, {}); }},
    {"/alliancewar/removeTeamOnNode",
     [] { Of<AllianceWarsServiceOnline>().RemoveNodeDefenders("none", "none", "none", "none", {}, {}); }},
    {"/alliancewar/reorderTeams",
     [] { Of<AllianceWarsServiceOnline>().ReorderDefenders("none", "none", "none", {}, {}, {}); }},
    {"/alliancewar/upgradeAttackBuff",
     [] { Of<AllianceWarsServiceOnline>().UpgradeAttackBuff("none", "none", "none", 1, {}, {}); }},
    {"/alliancewar/claim", [] { Of<AllianceWarsServiceOnline>().ClaimWarResultRewards("none", "none", {}, {}); }},
    {"/team/delete", [] { Of<TeamTabsService>().RequestDeleteTeams({"none"}, {}); }},
    {"/inbox/claimPlayerInboxMessage", [] { Of<InboxServiceOnline>().ClaimMessage("none", {}, {}); }},
    {"/campaign/v2/autoWin", [] { Of<BattleModeServiceOnline>().RequestStageAutoWin(*AnyStage(), 1, {}); }},
    {"/campaign/v2/refreshStage", [] { Of<BattleModeServiceOnline>().RefreshStage(AnyStage()); }},
    {"/promotion/purchasePromotionStoreOffer",
     [] { Of<CharacterPromotionService>().RequestPurchasePromotionOffer("none"); }},
    {"/matchmaking/v1/refresh", [] { Of<MatchmakingServiceOnline>().RefreshMatches({}); }},
    {"/missions/claimRewards", [] { Of<MissionsService>().RequestMissionClaim("none", 0, {}, {}); }},
};

struct SentOnceTest : StartedGame {};

TEST_F(SentOnceTest, WhateverPaysOrClaimsAlsoOnALineThatClosesWithoutAByte) {
  // Opened before the start, so that the calendar is there when its claim is sent.
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Start();
  ASSERT_TRUE(GoHome());
  for (const auto& [path, act] : _deeds) {
    Of<InventoryService>().RefreshItemByUniqueId({"gold"});  // leaves a connection that could be used again
    // The answer has to be in before the deed, or the connection would still be busy and could not
    // be used again.
    EXPECT_TRUE(UntilAnswered());
    const int32_t before = Server.Count(path);
    // Nine answers are swallowed rather than one, so a call that was wrongly sent again would fail
    // again and still be counted.
    Server.Spoil(path, Samples::Mishap::Swallowed, 9);
    act();
    // Some deeds send another call first, so the test waits for the path itself and not for a
    // fixed number of frames.
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(path) > before; })) << path;
    // The wait after the first arrival gives a second sending the time to show; checking at once
    // would miss it.
    EXPECT_TRUE(UntilAnswered());
    EXPECT_EQ(Server.Count(path) - before, 1) << path;
    // With one sending, eight of the nine mishaps are left over; they are removed before the next
    // deed.
    Server.Heal();
  }
}

TEST_F(SentOnceTest, WhenAGatewayLosesTheAnswerTheGameReadsWhatHeHas) {
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Start();
  ASSERT_TRUE(GoHome());
  for (const auto& [path, act] : _deeds) {
    // A reload caused by the deed before has to be over, or it would be taken for the one this
    // deed must cause.
    EXPECT_TRUE(UntilAnswered());
    LoseAnswers(Server, path);
    const int32_t before = Server.Count("/playermodel/listPlayerModels");
    act();
    // The game can't tell from a lost answer whether the deed was done, so it has to ask for the
    // items again. This waits for that request to arrive.
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Count("/playermodel/listPlayerModels") > before; })) << path;
    EXPECT_TRUE(UntilAnswered());
    // Compared after the reload has been answered. A deed the server refused changes nothing
    // there, and the two sides have to match in that case as well.
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << path;
  }
}

// These are sent again where the line was lost, but not while the server is still at them: a second claim would be
// refused, a second message stand in the chat twice.
constexpr Deed _repeatedDeeds[] = {
    {"/battle/finish",
     [] {
       const auto result = std::make_shared<const Client::TBattleResult>();
       // No battle is played for this: a result without data goes straight to the facade, in place
       // of a service.
       Client::QuibPlatformFacade::Instance().MakeRequest(MakeCall<Client::BattleFinish>(result));
     }},
    {"/chat/saveMessage", [] { Of<ChatServiceOnline>().SendMessage("none", {.Message = "Hello"}, {}); }},
    {"/arena/claim", [] { Of<ArenaTournamentService>().RequestClaimRewards("none", {}, {}); }},
    {"/leaderboards/event/claimLeaderboardReward",
     [] { Of<EventLeaderboardServiceOnline>().ClaimLeaderboardReward("none", {}); }},
    {"/leaderboards/claimEndOfSeasonReward", [] { Of<LeaderboardServiceOnline>().ClaimEndOfSeason("none", {}); }},
    {"/promotion/activateCharacterPromotion", [] { Of<CharacterPromotionService>().ActivatePromotion("none", {}); }},
    {"/alliance/acceptJoin", [] { Of<AllianceServiceOnline>().AcceptJoinRequest("none", {}, {}); }},
    {"/battle/retry/confirm", [] { Of<RetryBattleService>().ConfirmRetryBattle("none", true, {}, {}); }},
};

TEST_F(SentOnceTest, WhateverChangesSomethingAtASlowServer) {
  if (!std::getenv("LONG_RUNS")) GTEST_SKIP();  // it takes real time
  Start();
  ASSERT_TRUE(GoHome());
  // Without this a call that is held back could keep the next ones from being sent, and they would
  // not all wait at the server together.
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  for (const auto& [path, act] : _repeatedDeeds) {
    // The answer is held back for 12 seconds, set before the call is sent so that its first
    // sending is already affected.
    Server.HoldBack(path, 12'000);
    act();
  }
  // 150 steps of a tenth of a second make about 15 seconds, three more than the answers are held
  // back. A call that was sent again during the wait or just after it is counted.
  for (int32_t tenth = 0; tenth < 150; ++tenth) usleep(100'000), App->Frame(0.1f);
  // Compared with 1 and not with an earlier count, so a path in this table must not be one that
  // the start of the game calls itself.
  for (const auto& [path, act] : _repeatedDeeds) EXPECT_EQ(Server.Count(path), 1) << path;
}

}  // namespace
}  // namespace Quib
