#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/support/OneAgainstOne.h"

namespace Quib::Battle::Support {

// A duel. `Do` and `Apply` run an effect and return the kinds of its outcomes: "ReceiveTag StatusEffectAdd".
struct StatusBattle : OneAgainstOne {
  using OneAgainstOne::OneAgainstOne;

  template <class T, class Set = AsItIs>
  std::string Do(VadovCharacter& target, Set set = {}) {  // Do<HealEffect>(ally, [](auto& heal) { heal.Power = … })
    T& effect = Model->Arena.Make<T>();
    set(effect);
    Hit(effect, Attacker, target);
    return TakeStory();
  }
  std::string Apply(VadovCharacter& target, std::vector<EStatusEffectType> types, int32_t ticks = 2,
                    Interval<int32_t> amount = Interval<int32_t>(1), bool randomize = false) {
    return Do<ApplyStatusEffect>(target, [&](auto& effect) {
      effect.StatusEffectTypes = types;
      effect.Amount = amount;
      effect.Randomize = randomize;
      effect.Duration = {EDurationTickEvent::TurnEnd, Interval<int32_t>(ticks)};
    });
  }
  std::string TakeStory() {
    std::string story;
    Last.assign(Context.NewOutcomes.begin(), Context.NewOutcomes.end());
    Context.NewOutcomes.clear();
    for (const BaseEffectOutcome* outcome : Last) {
      std::string name = Engine::EnumName(outcome->Kind);
      story += (story.empty() ? "" : " ") + name.substr(0, name.rfind("Outcome"));
    }
    return story;
  }
  template <class T>
  const T& Find() const {  // among the outcomes of the last call
    for (const BaseEffectOutcome* outcome : Last) {
      if (const T* typed = outcome->As<T>()) return *typed;
    }
    throw std::runtime_error("There is no such outcome.");
  }
  // How many random numbers the battle has drawn so far. Draws one itself.
  int32_t CountSteps() {
    int32_t next = Model->Validator().GetRandomInt(0, 1000000), steps = 0;
    for (Xorshift32Random fresh(Model->Seed()); fresh.Next(0, 1000000) != next;) ++steps;
    return steps;
  }

  std::vector<BaseEffectOutcome*> Last;
};

}  // namespace Quib::Battle::Support
