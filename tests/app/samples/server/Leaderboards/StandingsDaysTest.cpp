// The player's positions in events and leagues after random victories and defeats.
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/RandomDays.h"

namespace Quib {
namespace {

struct StandingsDaysTest : RandomDays {
  static Engine::Ref<EventLeaderboardFacade> Events() { return Locator().Resolve<EventLeaderboardFacade>(); }
  static Engine::Ref<LeaderboardFacade> Leagues() { return Locator().Resolve<LeaderboardFacade>(); }
  static std::string LeagueId() { return Leagues()->GetLeaderboardId(PlayerFeatureType::Leaderboards); }
  static std::shared_ptr<EventLeaderboardInfo> Race() { return Events()->GetEventLeaderboardInfo("race_1"); }

  void Do(const std::string& action, std::mt19937& random) override {
    if (action == "fight") {
      Fight("campaign");
    } else if (action == "wait") {
      const int64_t times[] = {-Hour / 6, Hour / 60, Hour, 12 * Hour, 24 * Hour};
      Server.AdvanceTime(times[random() % std::size(times)]);
    } else if (action == "win") {
      SetTrophies(int32_t(random() % 25'000));
    } else if (action == "look") {
      Events()->GetLeaderboardTierCompetitors("race_1", int32_t(random() % 3), random() % 2 == 0, {});
      Leagues()->GetLeagueRankInfo(LeagueId(), "", {});
    } else if (action == "claim" && Race()) {
      Events()->StartClaim(Race());
      Settle();
    } else if (action == "season") {
      Leagues()->CheckEndOfSeason(LeagueId());
      Leagues()->ClaimEndOfSeasonReward(LeagueId(), {});
    }
  }
  void SetTrophies(int32_t amount) {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (auto& currency : items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = amount;
    }
    Engine::Ref<InventoryService>(ServiceLookup())->SetItemAmount("trophies", amount);
  }

  void Refresh() override {
    Events()->ForceUpdateLeaderboards();
    Settle();
  }
  std::string Seen() override {
    const auto reported = std::make_shared<std::string>();  // responses may arrive after this call has ended
    const auto isKnown = std::make_shared<bool>(!Race());
    std::string& seen = *reported;
    seen = std::to_string(Has("gold")) + " gold " + std::to_string(Has("trophies")) + " trophies\n";
    Leagues()->GetLeagueRankInfo(LeagueId(), "", [reported](const auto& ranking) {
      for (const auto& player : ranking->Players) *reported += player.Name + " " + std::to_string(player.Score) + " ";
    });
    Events()->GetLeaderboardTierCompetitors("race_1", Race() ? Race()->Competitor.Tier - 1 : 0, true,
                                            [reported, isKnown](const auto&, int32_t tier, const auto& all) {
                                              *isKnown = true;
                                              *reported += "\ntier " + std::to_string(tier) + ": ";
                                              for (const auto& competitor : all)
                                                *reported += std::to_string(competitor.Position) +
                                                             (competitor.IsCurrentPlayer ? "! " : " ");
                                            });
    App->FramesUntil([&] { return usleep(100), *isKnown && seen.find("Ida") != std::string::npos; });
    EventLeaderboardFacade::Leaderboards all;
    Events()->GetEventLeaderboards(all, true, true);
    for (const auto& event : all) {
      seen += "\n" + event->InstanceId + " " + Engine::EnumName(event->State) + " " +
              std::to_string(event->Competitor.Score);
    }
    return seen;
  }
};

TEST_F(StandingsDaysTest, AfterRandomDaysTheRankingsMatchTheServer) {
  Run("/leaderboards/", {"fight", "fight", "wait", "win", "look", "look", "claim", "season", "reset", "restart"});
}

}  // namespace
}  // namespace Quib
