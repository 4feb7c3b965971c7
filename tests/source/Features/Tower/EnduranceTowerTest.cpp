#include <gtest/gtest.h>

#include "protocol/tower_catalogue.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/Screen/EnduranceTowerStageContext.h"

namespace Quib {
namespace {

using namespace Client;

// Floors from the entrance upwards, "s" being a stage that opens the stash.
std::shared_ptr<EnduranceTowerEventInfo> Tower(const std::vector<std::string>& floors) {
  TEnduranceTower tower;
  for (const std::string& stages : floors) {
    TEnduranceTowerFloor floor;
    floor.Id = std::to_string(tower.Floors.size());
    for (char stage : stages) {
      floor.Stages.emplace_back();
      floor.Stages.back().UnlockStash = stage == 's';
    }
    tower.Floors.push_back(floor);
  }
  auto event = MakeItem<EnduranceTowerEventInfo>(TEnduranceTowerLiveOpsEvent());
  event->EnduranceTower = std::make_shared<EnduranceTowerInfo>(tower);
  return event;
}

TEST(EnduranceTowerTest, ProgressToTheStashContinuesAcrossFloors) {
  struct Place {
    std::vector<std::string> Floors;
    int32_t Floor, Stage;
    float Progress, Step;
  };
  for (const Place& place : {Place{{"...s"}, 0, 0, 1 / 5.f, 1 / 5.f},
                             {{"...s"}, 0, 2, 3 / 5.f, 1 / 5.f},
                             {{"...s"}, 0, 3, 4 / 5.f, 1 / 5.f},       // on the last one before it opens
                             {{"s..", ".s"}, 1, 0, 3 / 5.f, 1 / 5.f},  // the first of a floor
                             {{"s..", ".s"}, 0, 1, 1 / 5.f, 1 / 5.f},
                             {{"..", ".."}, 1, 1, 4 / 6.f, 1 / 6.f},
                             {{}, 3, 2, 1 / 2.f, 1 / 2.f}}) {
    EnduranceTowerState state(TEnduranceTowerState(), false);
    state.CurrentFloorIndex = place.Floor;
    state.CurrentStageIndex = place.Stage;
    state.UpdateStashProgress(*Tower(place.Floors));
    EXPECT_FLOAT_EQ(state.CurrentStashProgress, place.Progress) << place.Floor << "/" << place.Stage;
    EXPECT_FLOAT_EQ(state.CurrentStashStep, place.Step);
  }
}

// The stages of each floor, and how many are won. W: won, E: open, L: locked; lower case: it waits for the stash.
TEST(EnduranceTowerTest, StagesOpenOneByOneAndWaitForTheStash) {
  struct Climb {
    int32_t Floor, Stage;
    TEEnduranceTowerBattleState Battle;
    bool IsFree;
    std::string Seen;
  };
  using enum TEEnduranceTowerBattleState;
  const auto tower = Tower({"..", "...", "."})->EnduranceTower;
  for (const Climb& climb : {Climb{0, 0, AVAILABLE, false, "EL0 LLL0 L0 "},
                             {1, 1, STARTED, false, "WW2 WEL1 L0 "},
                             {1, 1, COMPLETED, false, "WW2 Wwl2 L0 "},
                             {2, 0, COMPLETED, false, "WW2 WWW3 w1 "},
                             {-1, -1, AVAILABLE, false, "LL0 LLL0 L0 "},
                             {1, 1, COMPLETED, true, "EE2 EEE2 E0 "}}) {
    EnduranceTowerState state(TEnduranceTowerState(), false);
    state.CurrentFloorIndex = climb.Floor;
    state.CurrentStageIndex = climb.Stage;
    state.BattleState = climb.Battle;
    state.AllStagesAvailable = climb.IsFree;
    std::string seen;
    for (int32_t floor = 0; floor < 3; ++floor) {
      for (int32_t stage = 0; stage < tower->GetTotalStagesInFloor(floor); ++stage) {
        const char status = Engine::EnumName(StatusOf(state, floor, stage))[0];
        seen += IsPendingClaim(state, floor, stage) ? char(std::tolower(status)) : status;
      }
      seen += std::to_string(WonStages(state, *tower->Floors[size_t(floor)])) + " ";
    }
    EXPECT_EQ(seen, climb.Seen) << climb.Floor << "/" << climb.Stage;
  }
}

TEST(EnduranceTowerTest, OffersOfAFloorAreOrderedByPriority) {
  TOfferCardsFloors record;
  record.OfferCardsByFloorId["one"].OfferCardsByPriority = {{5, "c"}, {1, "a"}, {3, "b"}};
  EXPECT_EQ(EnduranceTowerEventStoreOffers(record).StoreOfferEventsByFloorId["one"],
            (std::vector<std::string>{"a", "b", "c"}));
}

TEST(EnduranceTowerTest, ARevivalIsCounted) {
  TEnduranceTowerState record;
  record.PlayerCollection["imp"].LostHp = 50;
  record.PlayerCollection["imp"].ReviveCurveCounter = 2;
  EnduranceTowerState state(record, true);
  auto& imp = state.PlayerCollection.at("imp");
  EXPECT_FALSE(imp.IsAlive);
  imp.Heal();
  EXPECT_TRUE(imp.IsAlive);
  EXPECT_EQ(imp.LostHp, 0);
  EXPECT_EQ(imp.ReviveCurveCounter, 3);
}

}  // namespace
}  // namespace Quib
