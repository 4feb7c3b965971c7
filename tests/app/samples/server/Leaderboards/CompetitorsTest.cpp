// A ranking on the screen: the podium, then a list that scrolls to the player.
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct CompetitorsTest : StartedGame {
  Engine::Ref<LeaderboardCompetitorsViewModel> Block;
  std::map<std::string, Engine::Ref<LeaderboardItemViewModel>> Places;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Block = Engine::SceneObject::Create("block").Add<LeaderboardCompetitorsViewModel>();
    for (const char* place : {"_first", "_second", "_third", "_tierFirst", "_tierSecond"}) {
      Places[place] = Engine::SceneObject::Create(place).Add<LeaderboardItemViewModel>();
      Block->GetType().FindField(place)->Set(&*Block, Places[place]);
    }
  }
  // "Ida Jon | 3, to Max": the podium, the number of players after it, and the player to whom the list scrolls.
  std::string Seen() {
    std::string seen;
    const bool isTop = Block->IsNotEventLowerTier;
    for (const char* place :
         isTop ? std::vector{"_first", "_second", "_third"} : std::vector{"_tierFirst", "_tierSecond"}) {
      const auto& row = *Places[place];
      seen += (row.HasValidData ? row.NameBinding.Value() : "nobody") + " ";
    }
    if (!Block->HasPlayers) return seen + "empty";
    if (!Block->ShowFourthAndOnPlayers) return seen + (Block->HasTopPlayersOnly ? "alone" : "?");
    const RecyclerContext& list = Block->RemainingPlayerList;
    const auto& others = list.Elements.Get<std::vector<LeaderboardCompetitorInfo>>();
    return seen + "| " + std::to_string(others.size()) + ", to " + others.at(size_t(list.TargetIndex)).Name;
  }
};

TEST_F(CompetitorsTest, PlayersOutsideThePodiumAreListed) {
  std::vector<EventLeaderboardCompetitor> players;
  const std::pair<const char*, const char*> cases[] = {{"nobody nobody nobody empty", "nobody nobody empty"},
                                                       {"Ida nobody nobody alone", "Ida nobody alone"},
                                                       {"Ida Jon nobody alone", "Ida Jon alone"},
                                                       {"Ida Jon Kim alone", "Ida Jon | 1, to Kim"},
                                                       {"Ida Jon Kim | 1, to Lea", "Ida Jon | 2, to Kim"},
                                                       {"Ida Jon Kim | 2, to Max", "Ida Jon | 3, to Max"}};
  for (const auto& [top, lower] : cases) {
    Block->ShowEventLeaderboardCompetitors(players, false, 0);
    EXPECT_EQ(Seen(), top);
    Block->ShowEventLeaderboardCompetitors(players, false, 1);
    EXPECT_EQ(Seen(), lower);
    static constexpr const char* names[] = {"Ida", "Jon", "Kim", "Lea", "Max", ""};
    EventLeaderboardCompetitor next;
    next.Name = next.Id = names[players.size()];
    next.Position = int32_t(players.size()) + 1;
    next.IsCurrentPlayer = next.Name == "Max";
    players.push_back(next);
  }
}

TEST_F(CompetitorsTest, TheLoadingAnimationLastsAMomentAndUntilTheResponse) {
  const auto leagues = The<LeaderboardFacade>();
  ASSERT_TRUE(App->FramesUntil([&] { return leagues->Initialized; }));
  Block->ClearState();
  Block->ShowCompetitiveCompetitors({});
  Play(0.4);
  EXPECT_TRUE(Block->IsLoading);  // with a shorter delay the loading animation would only flash
  Play(0.4);
  EXPECT_FALSE(Block->IsLoading);
  Block->OnBeforeSelectLeague();
  Play(2);
  EXPECT_TRUE(Block->IsLoading);
  leagues->GetLeagueRankInfo(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), "",
                             [this](const auto& reported) { Block->ShowCompetitiveCompetitors(reported->Players); });
  ASSERT_TRUE(App->FramesUntil([&] { return !Block->IsLoading; }));
  EXPECT_EQ(Seen(), "Osma Cleo Noor | 37, to Robin");
  EXPECT_TRUE(Places["_first"]->ShowGoldBadgeBinding && !Places["_second"]->ShowGoldBadgeBinding);
  EXPECT_EQ(Places["_first"]->PlayerTitleBinding, "Lark");
  EXPECT_EQ(Places["_second"]->AllianceNameBinding, "[Iron Larks]");
}

}  // namespace
}  // namespace Quib
