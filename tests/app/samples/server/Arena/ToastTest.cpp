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
  void Tell() const { Arena()->OnTournamentUpdated().Raise(Island(), ETournamentUpdateType::State); }
};

TEST_F(ArenaToastTest, TheToastShowsTheTournamentsStateAndOpensIt) {
  EXPECT_TRUE(Reads("Rivals are waiting") && Reads("Your first battle!"));
  EXPECT_FALSE(Reads("Looking for rivals"));  // the player has already joined one tournament
  Tap("Rivals are waiting");
  EXPECT_TRUE(App->FramesUntil([] { return Sees("ARENA_TOURNAMENT_LOBBY") && Reads("The harbour"); }));

  ASSERT_TRUE(Defend({"chief", "judge", "mend", "wall"}));
  ASSERT_TRUE(Becomes(ETournamentState::WaitingForBattleReady));
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([] { return Reads("Looking for rivals"); }));
  Pass(Minute);
  EXPECT_TRUE(UntilHeard([] { return !Reads("Looking for rivals"); }));

  Pass(2 * Hour);  // half of the time for the battles
  ASSERT_TRUE(UntilHeard([] { return Reads("You were attacked!"); }));
  Tell();
  EXPECT_TRUE(Reads("You were attacked!"));
  Wait(11);
  EXPECT_FALSE(Reads("You were attacked!"));
  Pass(2 * Hour);
  EXPECT_TRUE(UntilHeard([] { return Reads("Claim your rewards"); }));
  Server.TurnTime(Hour);
  EXPECT_TRUE(App->FramesUntil([] { return !Reads("Claim your rewards"); }));
  EXPECT_EQ(CardsInView(), 1);  // the card of the other tournament, and no empty one
}

}  // namespace
}  // namespace Quib
