// All calls that change something, with a connection that loses the responses. The server has executed the call, so the
// player must get the result without an error message, and nothing may happen twice.
#include "app/samples/server/Inventory.h"
#include "app/samples/server/LoginCalendars.h"
#include "client/ThriftConvert.h"
#include "engine/net/WebRequest.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "protocol/competitive_play.h"
#include "protocol/endpoints/battle.h"
#include "protocol/envelope.h"
#include "protocol/live_ops_events.h"
#include "protocol/matchmaking.h"
#include "protocol/operations.h"
#include "source/Battle/BattleInstance.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Features/Ads/AdvertisementServiceOnline.h"
#include "source/Features/Alliance/AllianceCheckInService.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/BattleModes/RetryBattleService.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterPromotionService.h"
#include "source/Features/Collection/CollectionFacade.h"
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
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Features/StatBoosts/TuneUpsService.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Features/Teams/TeamTabsService.h"
#include "source/Features/Tower/EnduranceTowerService.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Features/Zaph/ZaphEventServiceOnline.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/IBattleLog.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/LostResponses.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/TestBattle.h"

namespace Quib {
namespace {

template <class Key, class T = Key>
T& Of() {
  return dynamic_cast<T&>(*PlayedGame::Service<Key>());
}

std::shared_ptr<StageInfo> AnyStage() {
  const auto& campaign = Of<BattleModeServiceOnline>().GetCampaigns().at(0);
  return campaign->Chapters.at(0)->Acts.at(0)->Stages.at(0);
}
MatchmakingEntry AnyOpponent() { return MatchmakingEntry(Client::TMatchmakingEntry()); }
std::string AnyCrate() { return Of<InventoryService>().GetItemsByType(EPlayerItemType::Crate).at(0)->PlayerItemId; }
template <class T>
std::shared_ptr<StoreProduct> Any() {  // returns a product of that kind
  std::vector<std::shared_ptr<StoreProduct>> products;
  Of<StoreService>().GetAllOriginalStoreProductsNonAlloc(products);
  const auto isOne = [](const auto& product) { return dynamic_cast<const T*>(product->BaseProduct().get()); };
  return *std::ranges::find_if(products, isOne);
}

int32_t _failures = 0;  // failures that are only reported to the caller
void TakeFailure() { ++_failures; }

// The effect of a second call after the server has executed the first.
enum class Again {
  Pays,      // the same as the first: it must not be sent
  Acts,      // the same as the first, but the player's items don't change
  SaysSame,  // the server returns the same response as before
  IsGiven,   // refused, because the reward was already given. The player sees no message
  IsDone,    // refused, because there is nothing left to do. The player sees no message
};
struct Action {
  const char* Path;  // the path of its call
  void (*Do)();
  Quib::Again Again = Quib::Again::Pays;
  Client::TECustomErrorType Reason = {};
};
using enum Again;
using enum Client::TECustomErrorType;
constexpr Action _actions[] = {
    // ---- Alliances
    {"/alliance/join", [] { Of<AllianceServiceOnline>().JoinAlliance("none", {}, {}); }},
    {"/alliance/promoteMember", [] { Of<AllianceServiceOnline>().Promote("none", {}, {}); }, Acts},
    {"/allianceCheckIn/claimAndCheckIn", [] { Of<AllianceCheckInService>().RequestClaimOrCheckIn("none", {}, {}); }},
    {"/recipe/processCreateAllianceRecipe",
     [] { Of<AllianceServiceOnline>().CreateAlliance("none", "none", {}, {}, {}); }},
    {"/alliance/switch", [] { Of<AllianceServiceOnline>().RequestSwitchAlliance("none", {}, {}); }},
    {"/alliance/leave", [] { Of<AllianceServiceOnline>().LeaveDisbandAlliance({}, {}); }},
    {"/alliance/demoteMember", [] { Of<AllianceServiceOnline>().Demote("none", {}, {}); }, Acts},
    {"/alliance/crate/claim", [] { Of<AllianceServiceOnline>().ClaimActivityReward("none", {}); }},
    {"/allianceinvite/acceptInvite", [] { Of<AllianceServiceOnline>().RequestAcceptAllianceInvite("none", {}, {}); }},
    {"/alliance/askToJoin", [] { Of<AllianceServiceOnline>().RequestInviteToAlliance("none", "", {}, &TakeFailure); },
     IsDone, ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED},
    {"/allianceinvite/rejectInvite",
     [] { Of<AllianceServiceOnline>().RequestRejectAllianceInvite("none", {}, &TakeFailure); }, IsDone,
     ERROR_ALLIANCE_INVITE},
    {"/alliance/acceptJoin",
     [] { Of<AllianceServiceOnline>().AcceptJoinRequest("none", {}, [](auto) { TakeFailure(); }); }, IsDone,
     ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED},
    {"/alliance/declineJoin",
     [] { Of<AllianceServiceOnline>().DeclineJoinRequest("none", {}, [](auto) { TakeFailure(); }); }, IsDone,
     ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED},
    {"/alliance/kick", [] { Of<AllianceServiceOnline>().KickAlliance("none", {}, {}); }, IsDone,
     ERROR_ALLIANCE_PLAYER_NOT_FOUND},
    {"/alliance/update", [] { Of<AllianceServiceOnline>().EditAlliance("none", {}, {}, {}); }, SaysSame},
    {"/alliance/updateAllianceMetadata",  // the player has no alliance, and the game would correct anything else
     [] { Of<AllianceServiceOnline>().UpdateAllianceMetadata("", {}, {}); }, SaysSame},
    {"/allianceinvite/sendRecruitmentInvite", [] { Of<AllianceServiceOnline>().RequestRecruitPlayer("none", {}, {}); },
     SaysSame},
    {"/chat/saveMessage",
     [] {
       Of<ChatServiceOnline>().SendMessage("none",
                                           {.PlayerId = AccountSystem::Instance().Owner(),
                                            .Message = "Hello",
                                            .Timestamp = Of<GlobalTimeService>().ServerTime()},
                                           {});
     },
     Acts},

    // ---- Wars
    {"/alliancewar/enlist", [] { Of<AllianceWarsServiceOnline>().Enlist("none", {}, {}); }, Acts},
    {"/alliancewar/removeTeamOnNode",
     [] { Of<AllianceWarsServiceOnline>().RemoveNodeDefenders("none", "none", "none", "none", {}, {}); }, Acts},
    {"/alliancewar/reorderTeams",
     [] { Of<AllianceWarsServiceOnline>().ReorderDefenders("none", "none", "none", {}, {}, {}); }, Acts},
    {"/alliancewar/upgradeAttackBuff",
     [] { Of<AllianceWarsServiceOnline>().UpgradeAttackBuff("none", "none", "none", 1, {}, {}); }},
    {"/alliancewar/claim", [] { Of<AllianceWarsServiceOnline>().ClaimWarResultRewards("none", "none", {}, {}); }},
    {"/alliancewar/assignTeamOnNode",
     [] { Of<AllianceWarsServiceOnline>().AssignToNode("none", "none", "none", {}, {}, {}); }, SaysSame},
    {"/alliancewar/unlockNodeForRole",
     [] { Of<AllianceWarsServiceOnline>().UpdateNodeRestriction("none", "none", "none", {}, {}); }, SaysSame},
    {"/alliancewar/startNodeAttack",
     [] { Of<AllianceWarsServiceOnline>().StartNodeAttack("none", "none", "none", {}, {}, {}); }, SaysSame},

    // ---- Battles: a start gives back the battle that it has opened
    {"/battle/uploadClientLog",
     [] {
       const auto battle = std::make_shared<Battle::BattleInstance>(Battle::Support::MakeBattleData({{}}, {{}}, 1));
       Of<IBattleLog>().LogBattle(battle, false, "none");
     },
     Acts},
    {"/arena/subscribe", [] { Of<ArenaTournamentService>().RequestArenaSubscribe("none", {}, {}, {}); }},
    {"/enduranceTower/revive", [] { Of<EnduranceTowerService>().RequestHeal({}, {}, {}); }},
    {"/team/delete", [] { Of<TeamTabsService>().RequestDeleteTeams({"none"}, {}); }, Acts},
    {"/campaign/v2/autoWin", [] { Of<BattleModeServiceOnline>().RequestStageAutoWin(*AnyStage(), 1, {}); }},
    {"/campaign/v2/refreshStage", [] { Of<BattleModeServiceOnline>().RefreshStage(AnyStage()); }},
    {"/matchmaking/v1/refresh", [] { Of<MatchmakingServiceOnline>().RefreshMatches({}); }, Acts},
    {"/campaign/v2/startStageV3", [] { Of<BattleModeServiceOnline>().RequestStartStage(*AnyStage(), {}, {}, {}); },
     SaysSame},
    {"/playerraid/v2/startRaid", [] { Of<MatchmakingServiceOnline>().StartPlayerRaid(AnyOpponent(), {}, {}, {}); },
     SaysSame},
    {"/playerraid/v2/startRevenge", [] { Of<MatchmakingServiceOnline>().StartRevenge(AnyOpponent(), {}, {}, {}); },
     SaysSame},
    {"/arena/v2/startBattle", [] { Of<ArenaTournamentService>().RequestStartBattle({}, "none", "none", {}, {}); },
     SaysSame},
    {"/zaph/alliance/startZaphStageBattle",
     [] { Of<ZaphEventServiceOnline>().RequestStartMatch({}, "none", "none", {}, {}); }, SaysSame},
    {"/enduranceTower/startStage", [] { Of<EnduranceTowerService>().RequestStartBattle({}, "none", "none", {}, {}); },
     SaysSame},
    {"/battle/finish",
     [] {
       const auto battle = std::make_shared<Battle::BattleInstance>(Battle::Support::MakeBattleData({{}}, {{}}, 1));
       Of<BattleModeServiceOnline>().RequestEndStage("none", {.Instance = battle}, {});
     },
     SaysSame},
    {"/battle/retry/confirm", [] { Of<RetryBattleService>().ConfirmRetryBattle("none", true, {}, {}); }, SaysSame},
    {"/team/save", [] { Of<TeamTabsService>().RequestSaveTeams({}, {}); }, Acts},

    // ---- Characters, gadgets and crates
    {"/crate/v1/handleDeliveries", [] { Of<InventoryService>().RefreshCrateSlots(); }},
    {"/recipe/processUnlockCharacterRecipe", [] { Of<InventoryService>().RequestUnlockCharacter("ember", "none"); }},
    {"/gadgets/updatePlayerGadgets",
     [] {
       auto& gadgets = Of<GadgetService>();
       gadgets.AddFavorite(gadgets.GetPlayerGadgets().at(0)->PlayerItemId);
       gadgets.RequestUpdateGadgets();
     },
     Acts},
    {"/advancedTuneUps/collectAtoms", [] { Of<TuneUpsService>().RequestCollectAtomsRequest({}, {}); }},
    {"/statboost/refund", [] { Of<StatBoostServiceOnline>().RequestRefund("none", {}); }},
    {"/statboost/upgrade",
     [] {
       auto& boosts = Of<StatBoostServiceOnline>();
       boosts.RequestGet([&boosts](const auto&, const auto&) { boosts.Upgrade({}, "none", "none", 0, 1); });
     }},
    {"/recipe/processOpenMultiGachaRecipe", [] { Of<IGacha>().OpenGacha("none", "none", 0); }},
    {"/promotion/purchasePromotionStoreOffer",
     [] { Of<CharacterPromotionService>().RequestPurchasePromotionOffer("none"); }},
    {"/recipe/processUpgradePlayerLevelRecipe", [] { Of<InventoryService>().RequestUpgradePlayerLevel("none"); }},
    {"/recipe/processUpgradeCharacterLevelRecipe",
     [] { Of<InventoryService>().RequestUpgradeCharacterLevel("none", "none"); }},
    {"/recipe/processConsumePotionRecipeWithMultiplier",
     [] { Of<InventoryService>().RequestConsumePotions("none", "none", {}, {}); }},
    {"/recipe/processUpgradeCharacterEvolutionRecipe",
     [] { Of<TuneUpsService>().RequestCharacterEvolution("none", "none"); }},
    {"/recipe/processUpgradeCharacterQualityRecipe",
     [] { Of<TuneUpsService>().RequestUpgradeCharacterQuality("none", "none"); }},
    {"/promotion/activateCharacterPromotion", [] { Of<CharacterPromotionService>().ActivatePromotion("none", {}); },
     SaysSame},
    {"/promotion/refreshPlayerPromotionStoreOffers",
     [] { Of<CharacterPromotionService>().RequestRefreshPromotionStore({}); }},
    {"/recipe/processOpenCrateRecipe", [] { Of<InventoryService>().RequestOpenCrate("none", "none", {}, {}); }},
    {"/recipe/processInstantOpenCrateRecipe",
     [] { Of<InventoryService>().RequestInstantOpenCrate("none", "none", {}, {}); }},
    {"/crate/v1/assignSharedCrate", [] { Of<InventoryService>().RequestAssignCrate(AnyCrate(), "none", {}); }},
    {"/crate/v1/discardSharedCrate", [] { Of<InventoryService>().RequestDiscardCrate(AnyCrate()); }},

    // ---- Rewards and games of chance
    {"/solocrate/claim", [] { Of<ISoloStarCrateService>().ClaimClaimSoloStarCrate("none", {}, {}); }},
    {"/battlelog/claim",
     [] {
       const auto defence =
           std::make_shared<PlayerItemCompetitivePlayDefenseLog>(Client::TPlayerCompetitivePlayDefenseLogEntry());
       Of<IBattleLog>().ClaimDefenderReward(defence, {}, {});
     }},
    {"/loginCalendar/claim", [] { Of<LoginCalendarService>().RequestClaim("my_week"); }},
    {"/giftGrab/enter", [] { Of<GiftGrabService>().RequestEnter({}, 0, {}); }},
    {"/giftGrab/hit", [] { Of<GiftGrabService>().RequestHitCard(0, "none", {}, {}); }, Acts},
    {"/battlePass/claimAllQuests",
     [] {
       auto& events = Of<EventQuestServiceOnline>();
       if (!events.BattlePass) events.BattlePass = std::make_shared<EventQuestInfo>(Client::TQuestLiveOpsEvent());
       events.ClaimAllBattlePassQuests({}, {});
     }},
    {"/quests2/claim",
     [] {
       auto& goals = Of<DailyGoalsAndQuestsService>();
       goals.ClaimQuest(goals.CachedDailyGoals.at(0), {});
       goals.ExecuteClaim();
     }},
    {"/reward/periodic/executeScheduledPeriodicReward",
     [] {
       const auto rewards = Of<GameItemService>().GetGameItemsByType(GameItemType::PeriodicReward);
       const auto reward = std::dynamic_pointer_cast<GIPeriodicReward>(rewards.at(0));
       Of<InventoryService>().SetItemAmount(reward->RewardItemId(), 0);
       Of<IPeriodicReward, PeriodicRewardOnline>().CheckAndClaim(reward);
     },
     IsDone, ERROR_PERIODIC_REWARD_TIME_REQUIREMENT},
    {"/zaph/alliance/claimBossAchievement",
     [] { Of<ZaphEventServiceOnline>().ClaimBattleAchievement("none", "none", {}, {}); }},
    {"/inbox/claimPlayerInboxMessage", [] { Of<InboxServiceOnline>().ClaimMessage("none", {}, {}); }},
    {"/missions/claimRewards", [] { Of<MissionsService>().RequestMissionClaim("none", 0, {}, {}); }},
    {"/arena/claim", [] { Of<ArenaTournamentService>().RequestClaimRewards("none", {}, {}); }},
    {"/leaderboards/event/claimLeaderboardReward",
     [] { Of<EventLeaderboardServiceOnline>().ClaimLeaderboardReward("none", {}); }},
    {"/leaderboards/claimEndOfSeasonReward", [] { Of<LeaderboardServiceOnline>().ClaimEndOfSeason("none", {}); },
     IsGiven, ERROR_LEADERBOARDS_CLAIM_END_OF_SEASON_REWARDS},
    {"/leaderboards/claimPromotionRewards",
     [] { Of<LeaderboardServiceOnline>().ClaimPromotionReward("none", "none", "none", {}); }, IsGiven,
     ERROR_LEADERBOARDS_PROMOTION_REWARDS_ALREADY_CLAIMED},
    {"/enduranceTower/claimStash", [] { Of<EnduranceTowerService>().RequestClaimStash("none", "none", {}, {}); }},
    {"/inbox/readPlayerInboxMessage", [] { Of<InboxServiceOnline>().ReadMessage("none", {}, {}); }, SaysSame},
    {"/missions/assignToons", [] { Of<MissionsService>().RequestAssignToons("none", 0, {}, {}, {}); }},
    {"/missions/quickClaimRewards", [] { Of<MissionsService>().RequestQuickClaim("none", 0, {}, {}); }},
    {"/giftGrab/exit", [] { Of<GiftGrabService>().RequestExit("none", {}, {}); }},
    {"/giftGrab/recover", [] { Of<GiftGrabService>().RequestRecoverFromBust("none", {}, {}); }},

    // ---- The store
    {"/store/purchaseConversionProductByContextual",
     [] {
       const auto product = Any<GIConversionProduct>()->BaseProduct();
       Of<StoreService>().PurchaseConversionProduct({.Product = product, .MessageId = "none"}, {});
     }},
    {"/ads/claimPlacement", [] { Of<AdvertisementServiceOnline>().GetVideoReward({}, {}, {}); }, IsGiven,
     ERROR_ADS_NO_REWARD},
    {"/store/purchaseConversionProduct",
     [] { Of<StoreService>().PurchaseConversionProduct({.Product = Any<GIConversionProduct>()->BaseProduct()}, {}); }},
    {"/store/purchaseConversionProductByOffer",
     [] {
       const auto offer = Any<GIConversionProduct>();
       Of<StoreService>().PurchaseConversionProduct({.Product = offer->BaseProduct(), .StoreProduct = offer}, {});
     }},

    // ---- The player
    {"/name/buyChangePlayerName", [] { Of<PlayerProfileService>().BuyChangePlayerName("none", {}); }},
    {"/title/changePlayerTitle", [] { Of<PlayerProfileService>().ChangeTitle("none", "none", {}, {}); }, SaysSame},
    {"/title/disablePlayerTitle", [] { Of<PlayerProfileService>().ChangeTitle("none", "", {}, {}); }, SaysSame},
    {"/player/profile/toggleLookingForAlliance",
     [] { Of<PlayerProfileService>().RequestToggleLookingForAlliance(true, {}, {}); }, SaysSame},
    {"/player/profile/addFavoriteCharacter",
     [] { The<CollectionFacade>()->UpdateCharacterFavoriteStatus("none", true); }, SaysSame},
    {"/player/profile/removeFavoriteCharacter",
     [] { The<CollectionFacade>()->UpdateCharacterFavoriteStatus("none", false); }, SaysSame},
    {"/player/v1/changePlayerName", [] { AccountSystem::Instance().ChangePlayerName("Robin", {}); }, SaysSame},
    {"/tutorial/markAsComplete", [] { Of<TutorialServiceOnline>().RequestTutorialCompletion({}); }, SaysSame},
    {"/cleanup/v1/cleanup", [] { Of<InventoryService>().CleanUp(); }, SaysSame},
};

// These only read data, too, but their responses may take as long as those of calls that change something.
constexpr std::string_view _requests[] = {"/alliancewar/log", "/alliancewar/overallScore", "/playerraid/revengeInfo",
                                          "/tos/version"};
// Calls that the game sends at each start, or before the player is logged in. A payment consists of several calls,
// which MoneyTest covers.
constexpr std::string_view _playedElsewhere[] = {"/authentication/",
                                                 "/externalAuthentication/",
                                                 "/halvortoken/registerToken",
                                                 "/player/setDeclaredAge",
                                                 "/player/v1/processPlayerAccessTasksV2",
                                                 "/player/v1/setTermsOfServiceAcceptedInfo",
                                                 "/store/finishPurchase",
                                                 "/store/startPurchase"};

bool NeedsRow(const Client::Operation& operation) {
  const std::string_view path = operation.Path;
  return !operation.MayComeTwice && std::ranges::find(_requests, path) == std::end(_requests) &&
         !std::ranges::any_of(_playedElsewhere, [&](auto start) { return path.starts_with(start); });
}

// The ways in which a response is lost. Late: the server doesn't respond for a minute, and executes the call half a
// minute later. Unsaved: it reports a database failure.
ENUM(Loss, Cut, Swallowed, BadGateway, Emptied, Late, Unsaved);

// A gateway that loses the first response to each action. The server has executed the call, and has given one gold to
// the player, except for `Acts` and `IsDone`.
struct ActingCallsTest : ClockedGame {
  using Page = LoopbackServer::Page;

  void Begin() {
    Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
    ASSERT_TRUE(ClockedGame::Begin(Midnight + Hour));
    Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>(_countAllianceErrors);
    Server.Content().Through([this](const auto& request, const auto& page) { return Respond(request, page); });
  }

  // Returns what is wrong after the action; "": nothing.
  std::string Do(const Action& action, Loss how) {
    // In all other cases the game can find out that the call has worked.
    const bool mayAskToCheck = action.Again == Acts || how == Loss::Late;
    {
      const auto world = Server.World();
      _action = &action;
      _how = how;
      _came = _acted = 0;
      _isSilent = how == Loss::Late;
    }
    action.Do();
    if (!App->FramesUntil([this] { return _came > 0; })) return "it isn't sent";
    if (how == Loss::Late) {
      Rest(60, true);
      _isSilent = false;
      Rest(30);
      if (_acted == 0) Act();
      Rest(60);
    }
    Rest(4);  // the call may be repeated
    const bool isAskedToCheck = CanRead("The connection dropped. Check what you have before you try again.");
    std::string problem = TakeFailures();
    if (isAskedToCheck && mayAskToCheck) problem.clear();
    if (OwnAmounts(Server) != ServersAmounts(Server)) problem += "the game doesn't match the server; ";
    if ((action.Again == Pays || action.Again == Acts) && _came > 1) problem += "it acts twice; ";
    return problem;
  }

 private:
  Page Respond(const LoopbackServer::Request& request, const LoopbackServer::Responder& page) {
    const bool isAction = IsAction(request.Target), isFirst = isAction && ++_came == 1;
    if (isFirst && _isSilent) {
      const LoopbackServer::Withheld withheld;
      while (_isSilent) usleep(1000);
      return {.Body = "  ", .Then = LoopbackServer::Fault::Closes, .Sent = 1};
    }
    const auto world = Server.World();  // the server handles one call at a time
    Page response = isAction && !isFirst ? ResponseToSecond() : page(request);
    if (isFirst) response.Body = Act();  // even if the server would refuse because the player lacks something
    response.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
    return isFirst ? Lost(std::move(response)) : response;
  }
  bool IsAction(const std::string& path) {
    const auto world = Server.World();
    return _action && path == _action->Path;
  }
  Page ResponseToSecond() {
    const std::string changes = Act();
    if (_action->Again != IsGiven && _action->Again != IsDone) return {changes};
    return Refusal(_action->Reason);
  }
  static Page Refusal(Client::TECustomErrorType type) {
    Client::TCustomError reason;
    reason.Type = type;
    return {Encoded(reason), Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR};
  }
  std::string Act() {  // returns the changes for the player
    std::string changes;
    Server.RunAsPlayer([&](Samples::ServerCall& call) {
      const bool ownsMore = ++_acted == 1 && _action->Again != Acts && _action->Again != IsDone;
      Samples::Give(call, "gold", ownsMore ? 1 : 0);
      changes = Encoded(call.Changes);
    });
    return changes;
  }
  static std::string Encoded(const Client::TBase& record) {
    const Engine::Bytes bytes = Client::ThriftConvert::SerializeObject(record);
    return {bytes.begin(), bytes.end()};
  }
  Page Lost(Page response) const {
    if (_how == Loss::Unsaved) return Refusal(ERROR_PERSISTENCE_EXCEPTION);
    response.Status = _how == Loss::BadGateway ? 502 : 200;
    if (_how == Loss::BadGateway) return response;
    if (_how == Loss::Emptied) response.Body.clear();
    if (_how == Loss::Cut) response.Then = LoopbackServer::Fault::Closes;
    if (_how == Loss::Swallowed) response.Then = LoopbackServer::Fault::HangsUp;
    response.Sent = response.Body.size() / 2;
    return response;
  }

  // Runs the game for this many seconds. Then waits until no response is pending, unless `isLost`.
  void Rest(double seconds, bool isLost = false) {
    const double end = Engine::Time::UnscaledNow() + seconds;
    while (isLost && Engine::Time::UnscaledNow() < end) App->Frame(0.5f);
    if (isLost) return;
    App->FramesUntil([end] { return Engine::Time::UnscaledNow() >= end; }, 10'000, 0.5f);
    WaitForResponses();
  }
  // Returns the failures that were reported to the player, or only to the caller.
  std::string TakeFailures() {
    std::string reported;
    if (std::exchange(_failures, 0) > 0) reported += "its caller gets a failure; ";
    if (std::exchange(_allianceErrors, 0) > 0) reported += "the alliance's screen shows a failure; ";
    for (const char* state : {"ERROR", "ALLIANCE_ERROR"}) {
      if (!Shows(state)) continue;
      reported += Texts() + "; ";
      Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::Instance().PossibleStateMap.at(state));
    }
    return reported;
  }

  const Action* _action = nullptr;  // protected by the lock of the world
  Loss _how{};
  std::atomic<int32_t> _came = 0, _acted = 0;
  std::atomic<bool> _isSilent = false;
  int32_t _allianceErrors = 0;
  Engine::Callback<void(const AllianceErrorNotificationMessage&)> _countAllianceErrors = [this](const auto&) {
    ++_allianceErrors;
  };
};

class LostResponsesTest : public ActingCallsTest, public testing::WithParamInterface<Loss> {};

TEST_P(LostResponsesTest, EachCallWhoseResponseIsLostTakesEffectOnce) {
  Begin();
  for (const Action& action : _actions) {
    // Except for `Pays` and `Acts`, an empty response isn't a loss, and after a database failure the player is asked to
    // try again.
    const bool isForPaying = GetParam() == Loss::Emptied || GetParam() == Loss::Unsaved;
    if (isForPaying && action.Again != Pays && action.Again != Acts) continue;
    EXPECT_EQ(Do(action, GetParam()), "") << action.Path;
  }
}
INSTANTIATE_TEST_SUITE_P(All, LostResponsesTest, testing::ValuesIn(Engine::EnumValues<Loss>()),
                         [](const auto& info) { return std::string(Engine::EnumName(info.param)); });

// The player has spent on another device what this one still shows.
TEST_F(ActingCallsTest, ARefusedPurchaseReloadsTheItems) {
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  ASSERT_TRUE(ClockedGame::Begin(Midnight + Hour));
  for (const Action& action : _actions) {
    const bool isOwn = action.Path != std::string_view("/crate/v1/handleDeliveries");  // sent automatically
    if (action.Again != Pays || !isOwn) continue;
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gold", 1); });
    Server.Refuse(action.Path, ERROR_UNHANDLED_REQUEST_EXCEPTION);
    action.Do();
    EXPECT_TRUE(App->FramesUntil([&] { return OwnAmounts(Server) == ServersAmounts(Server); })) << action.Path;
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << action.Path;
  }
}

// The database may have failed only after the energy was taken.
TEST_F(ActingCallsTest, AnUnsavedBattleReloadsTheSpentItems) {
  ASSERT_TRUE(ClockedGame::Begin(Midnight + Hour));
  Server.Refuse("/campaign/v2/startStageV3", ERROR_PERSISTENCE_EXCEPTION, 1'000'000);
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gold", 1); });
  bool isRefused = false;
  Of<BattleModeServiceOnline>().RequestStartStage(*AnyStage(), {}, {}, [&] { isRefused = true; });
  const auto tapRetry = [&] {
    if (CanRead("Retry") && CanTap("Retry")) Touch("Retry");
    return isRefused;
  };
  ASSERT_TRUE(App->FramesUntil(tapRetry)) << Texts();
  EXPECT_TRUE(App->FramesUntil([&] { return OwnAmounts(Server) == ServersAmounts(Server); }));
}

TEST_F(ActingCallsTest, ALostResponseToACallWithoutMessagesShowsNoError) {
  Begin();
  LoseResponses(Server, "/alliance/promoteMember");
  bool isDone = false;
  Of<AllianceServiceOnline>().Promote("none", [&] { isDone = true; }, {});
  EXPECT_TRUE(App->FramesUntil([&] { return isDone; }));
  EXPECT_FALSE(Shows("ERROR"));
}

TEST_F(ActingCallsTest, EachCallThatChangesSomethingIsInTheTable) {
  Start();
  Server.Content().Serve("/", Page{"", 404});
  std::string missing;
  for (const Client::Operation& operation : Client::Operations()) {
    const std::string path = operation.Path;
    const bool hasRow = std::ranges::any_of(_actions, [&](const Action& action) { return action.Path == path; });
    if (hasRow || !NeedsRow(operation)) continue;
    Engine::WebRequest call("POST", QuibServiceConfiguration::Instance().APIEndpoint + path);
    const auto response = call.Send();
    ASSERT_TRUE(App->FramesUntil([&] { return response.IsDone(); }));
    if (call.Reply().Status != 404) missing += path + " ";  // the server has a handler, so some code sends this call
  }
  EXPECT_EQ(missing, "")
      << "What happens if the response is lost? Add a row to `_actions` for each of these calls, or mark it with "
         "`twice` in protocol/endpoints/ if it only reads.";
}

// These are repeated if the connection was lost, but not while the server is still processing them: a second claim
// would be refused, and a second message would appear twice in the chat.
TEST_F(ActingCallsTest, NoCallIsRetriedWhileASlowServerProcessesIt) {
  if (!std::getenv("LONG_RUNS")) GTEST_SKIP();  // runs in real time
  Start();
  ASSERT_TRUE(GoHome());
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  std::vector<Action> actions;  // all that may be repeated
  std::ranges::copy_if(_actions, std::back_inserter(actions),
                       [](const Action& action) { return action.Again == SaysSame || action.Again == IsDone; });
  for (const Action& action : actions) {
    Server.DelayResponses(action.Path, 12'000);
    action.Do();
  }
  for (int32_t tenth = 0; tenth < 150; ++tenth) usleep(100'000), App->Frame(0.1f);
  for (const Action& action : actions) EXPECT_EQ(Server.Count(action.Path), 1) << action.Path;
}

}  // namespace
}  // namespace Quib
