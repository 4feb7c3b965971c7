#pragma once

#include <gtest/gtest.h>

#include <string>

#include "source/Battle/Flow/VadovValidator.h"
#include "tests/support/OneAgainstOne.h"

namespace Quib::Battle::Support {

// a, b, c against d, e, f; it is b's turn. a and d are marked.
struct ConditionBattle {
  explicit ConditionBattle(std::vector<Fighter> left = {{.Id = "a", .Tags = {"marked"}}, {.Id = "b"}, {.Id = "c"}},
                           std::vector<Fighter> right = {{.Id = "d", .Tags = {"marked"}}, {.Id = "e"}, {.Id = "f"}})
      : Model(MakeModel(left, right, 12345)), Context(*Model) {
    Model->TurnOwner = Model->AllCharacters[1];
  }
  VadovCharacter& Get(char name) { return *Model->AllCharacters.at(size_t(name - 'a')); }

  // "ab/d": passes for a and b as X and for d as Z. "x2" at the end: a repeat count of 2.
  std::string Evaluate(const Condition& condition, EActivationMoment moment = EActivationMoment::None,
                       char owner = 'a') {
    ConditionEvaluation evaluation = condition.Evaluate(moment, Context, Get(owner));
    if (!evaluation.HasPassed) return "no";
    std::string repeats = evaluation.RepeatCount == 1 ? "" : "x" + std::to_string(evaluation.RepeatCount);
    return Names(evaluation.XTargets) + "/" + Names(evaluation.ZTargets) + repeats;
  }
  std::string PreviousTargets() { return Names(Model->Validator().GetTargets(ETargetType::PreviousTarget, Get('a'))); }
  std::string Names(CharacterSet characters) const {
    std::string names;
    characters.ForEach([&](int32_t index) { names += Model->AllCharacters[size_t(index)]->GameItemId(); });
    return names;
  }
  static std::string Names(const CharacterList& characters) {
    std::string names;
    for (const VadovCharacter* character : characters) names += character->GameItemId();
    return names;
  }

  // Adds an outcome that has just happened.
  template <class T, class... A>
  T& Record(A&&... arguments) {
    T& outcome = Context.AddOutcome<T>(std::forward<A>(arguments)...);
    Context.AddToCurrent(outcome);
    return outcome;
  }
  void RecordHit(char attacker, char target, int32_t damage, bool isCritical = false, bool isInvisible = false) {
    auto& effect = Model->Arena.Make<DamageEffect>();
    effect.Invisible = isInvisible;
    const HealthBefore before(Get(target));
    Get(target).Damage(damage);
    Record<DamageOutcome>(before, effect, Get(attacker), Get(target)).IsCriticalHit = isCritical;
  }
  void RecordHeal(char healer, char target, int32_t amount, const BaseEffect& effect) {
    const HealthBefore before(Get(target));
    Get(target).Heal(amount);
    Record<HealOutcome>(before, effect, Get(healer), Get(target));
  }

  std::shared_ptr<VadovModel> Model;
  VadovStateContext Context;
};

}  // namespace Quib::Battle::Support
