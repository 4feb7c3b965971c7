#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Battle/BattleInstance.h"
#include "tests/support/OneAgainstOne.h"

// Complete battles between fighters with test numbers, including their data.
namespace Quib::Battle::Support {

std::shared_ptr<const ISkill> Strike(std::string id = "strike");  // hurts the chosen target

// Adds the fighters' numbers and skills to the data as characters. Only health, attack, defence, speed and the critical
// chance (in percent) are used.
BattleInstanceData MakeBattleData(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed,
                                  std::shared_ptr<TestBattleData> data = std::make_shared<TestBattleData>());

// A battle in which the player always chooses the first target and the first usable skill. Records all events.
//   TestBattle battle({{.Id = "ember", .Attack = 900, .Skills = {Strike()}}}, {{.Id = "ogre", .Skills = {Strike()}}});
//   EXPECT_EQ(battle.Play().Instance.GetWinnerTeam(), EVadovTeam::Team1) << battle.Story();
class TestBattle : public Engine::Object {
 public:
  BattleInstance Instance;
  std::vector<std::shared_ptr<const BaseVadovFlowEvent>> Events;
  bool IsResponding = true;  // false: waits for the player's choice

  explicit TestBattle(BattleInstanceData data);
  TestBattle(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed = 1)
      : TestBattle(MakeBattleData(team1, team2, seed)) {}
  TestBattle& Play();  // to the end of the battle, or until it waits for a choice

  template <class T>
  std::vector<const T*> All() const {
    std::vector<const T*> found;
    for (const auto& flowEvent : Events) {
      if (const T* typed = flowEvent->template As<T>()) found.push_back(typed);
    }
    return found;
  }
  std::string Story() const;  // the events and outcomes, one per line

 private:
  void HandleEvent(BattleInstance& sender, const VadovFlowEventArgs& e);
};

}  // namespace Quib::Battle::Support
