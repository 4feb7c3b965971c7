#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Battle/BattleInstance.h"
#include "tests/support/OneAgainstOne.h"

// Whole battles of fighters on test numbers, from their data to their end.
namespace Quib::Battle::Support {

std::shared_ptr<const ISkill> Strike(std::string id = "strike");  // hurts the chosen target

// Puts the fighters' numbers and skills into the data as those of characters. Of the numbers only health, attack,
// defence, speed and the critical chance (in percent) count.
BattleInstanceData MakeBattleData(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed,
                                  std::shared_ptr<TestBattleData> data = std::make_shared<TestBattleData>());

// A battle where the player takes the first target and the first skill that can be used, and a record of all events.
class TestBattle : public Engine::Object {
 public:
  BattleInstance Instance;
  std::vector<std::shared_ptr<const BaseVadovFlowEvent>> Events;
  bool IsAnswering = true;  // false: questions stay open

  explicit TestBattle(BattleInstanceData data);
  TestBattle(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed = 1)
      : TestBattle(MakeBattleData(team1, team2, seed)) {}
  TestBattle& Play();  // to its end, or to the first open question

  template <class T>
  std::vector<const T*> All() const {
    std::vector<const T*> found;
    for (const auto& flowEvent : Events) {
      if (const T* typed = flowEvent->template As<T>()) found.push_back(typed);
    }
    return found;
  }
  std::string Story() const;  // the events and outcomes, a line each

 private:
  void HandleEvent(BattleInstance& sender, const VadovFlowEventArgs& e);
};

}  // namespace Quib::Battle::Support
