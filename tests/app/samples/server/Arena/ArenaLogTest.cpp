// A player's rivals in a tournament, the log of the battles, and the end of the tournament.
#include "protocol/arena_leaderboards.h"
#include "protocol/player_gadgets.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaMilestoneReward.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Arena/Claim/ArenaTournamentClaimRewardsViewModel.h"
#include "source/Features/Arena/Rivals/TournamentMatchmakingViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

struct ArenaLogTest : TournamentPlayer {
  void SetUp() override {
    TournamentPlayer::SetUp();
    ASSERT_TRUE(App->FramesUntil([] { return Harbour()->IsMatchmakingReady() && Harbour()->HasLeaderboard(); }));
  }
  static std::shared_ptr<ArenaTournamentInfo> Harbour() { return Arena()->GetTournamentById("arena_harbour"); }
  static std::string Defender() {  // the player's first defender
    return Harbour()->Leaderboard->GetCompetitorById(AccountSystem::Instance().Owner())->Defenders.at(0).Id;
  }
  void Open(const std::string& state, const Engine::Any& context = Harbour()) {
    Morvent::UIManager::Instance().ChangeState(state, context);
    ASSERT_TRUE(App->FramesUntil([&] { return CanSee(state); })) << state;
    Wait();
  }
  // Returns the listed rivals, those of finished battles with the points: "Ann, Ben, Cleo, Ben 130".
  static std::string Rivals() {
    std::string rivals;
    for (const auto& rival : Engine::Scenes::FindAll<TournamentMatchmakingViewModel>().at(0)->Competitors.Value()) {
      rivals += (rivals.empty() ? "" : ", ") + rival.Competitor->Name;
      if (rival.IsBattleFinished) rivals += " " + std::to_string(rival.BattleScore);
    }
    return rivals;
  }
  bool UntilReads(const std::string& text) {
    return App->FramesUntil([&] { return CanRead(text); });
  }
  static void AttackBen() { TapAt(Kestrix::Pandrel::TargetFinder::Places("Attack").at(1)); }  // on the second card
  void ChooseTeamAgainstBen() {
    Open("ARENA_TOURNAMENT_MATCHMAKING");
    AttackBen();
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
    Wait();
  }
  void LetBattlesEnd() {
    const int64_t end = Harbour()->GetNextStateTime();
    Server.AdvanceTime(end - Server.Time() + Second);
    The<InventoryFacade>()->UpdatePlayerModels({});  // the game learns the time from the response
    ASSERT_TRUE(App->FramesUntil([end] { return The<GlobalTimeFacade>()->ServerTime() > end; }));
  }
};

TEST_F(ArenaLogTest, RivalsStayUntilBeatenAndTheLogShowsTheBattles) {
  Open("ARENA_TOURNAMENT_LOBBY");
  Tap("BATTLE");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_MATCHMAKING"); }));
  EXPECT_EQ(Rivals(), "Ann, Ben, Cleo");
  AttackBen();
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  EXPECT_TRUE(UntilReads("Ben"));
  const auto teams = The<TeamSelectionFacade>();
  teams->SelectCharacter(0, The<CharacterFacade>()->GetCharacterByGameItemId("chief"));
  EXPECT_TRUE(CanRead(Localized(Harbour()->DescriptionLocKey()))) << Texts();
  ModePlayer::ChooseTeam();
  ASSERT_TRUE(UntilEnd());
  Locator().Resolve<ArenaBattleModeFacade>()->ReturnToLobby();
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY") && Harbour()->PlayerScore() > 0; }));
  const std::string score = std::to_string(Harbour()->PlayerScore());
  Open("ARENA_TOURNAMENT_MATCHMAKING");
  EXPECT_EQ(Rivals(), "Ann, Ben, Cleo, Ben " + score);
  EXPECT_TRUE(CanRead("Battles: 1/90") && CanRead("+" + score));

  Open("ARENA_TOURNAMENT_LOG");
  EXPECT_TRUE(CanRead(score) && CanRead("Nobody has attacked you yet."));
  Server.InjectFault("/battles/", Samples::Fault::Fails, 20);
  Tap("Ben");
  EXPECT_TRUE(UntilReads("The record of this battle isn't available right now.")) << Texts();
  Server.ClearFaults();
  Tap("Close");
  Wait();
  Tap("Ben");
  EXPECT_TRUE(UntilReads("For each knockout")) << Texts();
  EXPECT_TRUE(CanRead("You attacked") && CanRead("Ben") && CanRead("Robin") && CanRead(score)) << Texts();
  PressBackKey();

  Pass(36 * Hour);  // by then all three rivals have attacked the player
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Ann") && CanRead("Cleo"); })) << Texts();
  Open("ARENA_TOURNAMENT_LOBBY");
  EXPECT_FALSE(Harbour()->HasBattleLogChanged);
}

TEST_F(ArenaLogTest, TheRewardPopupNamesItsTournamentAndMilestone) {
  const auto gold = std::make_shared<GIItemDropEntity>("gold", 50);
  The<ArenaTournamentFacade>()->ShowTournamentRewardsPopup(*Harbour(), {.Rewards = {gold}, .MilestoneNumber = 3});
  EXPECT_TRUE(UntilReads("The harbour\nMilestone 3")) << Texts();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); }));
  Wait(1);
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil(&IsHome));
}

TEST_F(ArenaLogTest, DefendersGadgetsAreLockedUntilTheEnd) {
  const auto gadgets = The<GadgetService>();
  const std::string defender = Defender();
  const auto unblock = [&] {
    gadgets->UnblockAllToons(Client::TEBlockedReason::ARENA_DEFENDERS, Harbour()->BattleInfo->PoolId);
  };
  unblock();
  ASSERT_FALSE(gadgets->IsBlockedToon(defender));
  Arena()->OnTournamentListChanged().Raise();
  EXPECT_TRUE(gadgets->IsBlockedToon(defender));
  Harbour()->MarkAsClaimed();
  Harbour()->BattleInfo->DuelState = EDuelState::Claimable;
  Arena()->OnTournamentUpdated().Raise(Harbour(), ETournamentUpdateType::State);
  EXPECT_FALSE(gadgets->IsBlockedToon(defender));
}

// For example, the phone was asleep, and the game learns about the end only after the time for claiming rewards.
TEST_F(ArenaLogTest, DefendersGadgetsAreUnlockedAfterAMissedEnd) {
  const auto gadgets = The<GadgetService>();
  const auto& pool = *Harbour()->BattleInfo;
  const std::string defender = Defender();
  ASSERT_TRUE(gadgets->IsBlockedToon(defender));
  const int64_t end = pool.GetClaimableTournamentDuration(Harbour()->SprintDuration, Harbour()->SprintClaimDuration);
  Server.AdvanceTime(end - Server.Time() + Second);
  Arena()->PollTournaments();  // the game learns the time from the response
  EXPECT_TRUE(App->FramesUntil([&] { return !Harbour()->IsSubscribed(); }));
  EXPECT_FALSE(gadgets->IsBlockedToon(defender));
}

TEST_F(ArenaLogTest, ARemovedTournamentUnlocksTheGadgets) {
  const auto gadgets = The<GadgetService>();
  const std::string defender = Defender();
  ASSERT_TRUE(gadgets->IsBlockedToon(defender));
  Server.AlterResponses([](Client::TBase& record) {
    auto* offer = dynamic_cast<Client::TEvaluateArenaTournamentResponse*>(&record);
    if (offer) std::erase_if(offer->ArenaEventResults, [](auto& result) { return result.EventId == "arena_harbour"; });
  });
  Arena()->PollTournaments();
  EXPECT_TRUE(App->FramesUntil([] { return !Harbour(); }));
  EXPECT_FALSE(gadgets->IsBlockedToon(defender));
}

TEST_F(ArenaLogTest, RivalsDisappearWhenTheBattlesEnd) {
  for (const bool isReportedFirst : {true, false}) {  // before or after the countdown has ended
    Open("ARENA_TOURNAMENT_MATCHMAKING");
    if (isReportedFirst) {
      Harbour()->EventState = ELiveOpsEventState::Claim;
      Arena()->OnTournamentUpdated().Raise(Harbour(), ETournamentUpdateType::State);
    } else {
      LetBattlesEnd();
    }
    ASSERT_TRUE(UntilReads("Time is up")) << Texts();
    Harbour()->EventState = ELiveOpsEventState::Started;
    Tap("OK");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY"); }));
  }
}

TEST_F(ArenaLogTest, ALateTeamSelectionIsReportedEvenOverAPopup) {
  ASSERT_NO_FATAL_FAILURE(ChooseTeamAgainstBen());
  Tap("Slot1");
  Wait();
  LetBattlesEnd();
  ASSERT_TRUE(UntilReads("The tournament has moved on without this battle.")) << Texts();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY"); }));
}
TEST_F(ArenaLogTest, LeavingTheTeamSelectionStopsItsCountdown) {
  ASSERT_NO_FATAL_FAILURE(ChooseTeamAgainstBen());
  ASSERT_TRUE(GoHome());
  LetBattlesEnd();
  Wait(2);
  EXPECT_FALSE(CanRead("Time is up")) << Texts();
}

// The final ranking leads to the rewards, by a tap or automatically.
TEST_F(ArenaLogTest, TheFinalRankingLeadsToTheRewards) {
  const auto& players = Harbour()->Leaderboard->Competitors();
  ArenaClaimRewardsContext claim{.Tournament = Harbour(), .PlayerPosition = 4, .Masks = -5, .ShowMasks = true};
  for (size_t i = 0; i < players.size(); ++i) {
    claim.Competitors.push_back({players[i], int32_t(i) + 1, 0, 90, players[i]->IsCurrentPlayer(), "arena_harbour"});
  }
  std::ranges::reverse(claim.Competitors);
  Open("ARENA_TOURNAMENT_LOBBY");
  Open("RANKING_LEADERBOARDS", claim);
  const auto& screen = *Engine::Scenes::FindAll<ArenaTournamentClaimRewardsViewModel>().at(0);
  Wait(2);
  EXPECT_TRUE(CanRead("Final standings") && CanRead("Ann") && CanRead("Robin") && CanRead("-5")) << Texts();
  EXPECT_FALSE(CanTap("Continue") || screen.IsOnTop3);
  PressBackKey();  // skips the animations
  PressBackKey();
  Wait(1.6f);
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY"); }));

  Open("RANKING_LEADERBOARDS", claim);  // again from the start
  EXPECT_FALSE(CanTap("Continue"));
  Wait(4.5f);
  EXPECT_TRUE(CanTap("Continue"));
  Morvent::UIManager::Instance().DisableLayer(1);

  const ArenaClaimMilestoneRewardsContext milestone{
      Harbour(), 2,
      std::make_shared<StorePurchasedItemGroupData>("", false, StorePurchasedItemGroupData::CharacterList(),
                                                    StorePurchasedItemGroupData::MaterialList(), "", "", "",
                                                    StorePurchasedItemGroupData::MaterialList())};
  Morvent::UIManager::Instance().ChangeState("RANKING_LEADERBOARDS", milestone);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  Morvent::UIManager::Instance().DisableLayer(2);
  Wait();
  EXPECT_TRUE(CanRead("Milestone 2") && !CanRead("Final standings")) << Texts();
  Tap("Continue");
  EXPECT_FALSE(Shows("RANKING_LEADERBOARDS"));

  Morvent::UIManager::Instance().ChangeState("RANKING_LEADERBOARDS");  // without a context, as for other rankings
  Wait();
  EXPECT_FALSE(CanRead("Final standings") || CanRead("Milestone 2"));
  for (const auto& [position, colour] : {std::pair(0, 0), {1, 0}, {3, 2}, {9, 3}}) {
    EXPECT_EQ(screen.GetPositionColor(position), screen.GetPositionColor(colour + 1)) << position;
  }
}

}  // namespace
}  // namespace Quib
