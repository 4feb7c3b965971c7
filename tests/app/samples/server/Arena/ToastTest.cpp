// The message at home about the player's battles in the arena.
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Arena/Lobby/ArenaToastCardViewModel.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

struct ArenaToastTest : TournamentPlayer {
  static int64_t CardsInView() {
    return std::ranges::count_if(Engine::Scenes::FindAll<ArenaToastCardViewModel>(),
                                 [](const auto* card) { return card->Owner().IsActiveInScene(); });
  }
  void Report() const { Arena()->OnTournamentUpdated().Raise(Island(), ETournamentUpdateType::State); }
};

TEST_F(ArenaToastTest, TheToastShowsTheTournamentsStateAndOpensIt) {
  EXPECT_TRUE(CanRead("Rivals are waiting") && CanRead("Your first battle!"));
  EXPECT_FALSE(CanRead("Looking for rivals"));  // the player has already joined one tournament
  Tap("Rivals are waiting");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_LOBBY") && CanRead("The harbour"); }));

  ASSERT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(WaitForState(ETournamentState::WaitingForBattleReady));
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Looking for rivals"); }));
  Pass(Minute);
  EXPECT_TRUE(WaitInRealTime([] { return !CanRead("Looking for rivals"); }));

  Pass(2 * Hour);  // half of the time for the battles
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("You were attacked!"); }));
  Report();
  EXPECT_TRUE(CanRead("You were attacked!"));
  Wait(11);
  EXPECT_FALSE(CanRead("You were attacked!"));
  Pass(2 * Hour);
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Claim your rewards"); }));
  Server.AdvanceTime(Hour);
  EXPECT_TRUE(App->FramesUntil([] { return !CanRead("Claim your rewards"); }));
  EXPECT_EQ(CardsInView(), 1);  // the card of the other tournament, and no empty one
}

}  // namespace
}  // namespace Quib
