#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "source/Battle/Common/ShuffleBag.h"
#include "source/Battle/Common/Xorshift32Random.h"
#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Model/CharacterSet.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Outcomes.h"

namespace Quib::Battle {

class VadovModel;
struct ISkill;

struct CounterSkillData {
  const ISkill* Skill;
  VadovCharacter* Owner;
  VadovCharacter* Target;
};
struct AssistSkillData {
  VadovCharacter* Source;  // whose skill called for it
  VadovCharacter* Assistant;
  ETargetType AssistantTarget;
  AssistOutcome* Outcome;
  CustomFloat DamageMultiplier;
};

// The referee of one battle: who may act, whom a skill reaches, what a hit becomes. It holds the battle's generator, so
// each operation says when it draws: a draw more or less changes all that follows.
class VadovValidator {
 public:
  explicit VadovValidator(VadovModel& vadovModel);

  // Targets.cpp
  bool IsBattleOver() const;
  bool IsValidAttacker(const VadovCharacter& character, bool checkStunTags) const;
  static bool CanUsePassiveSkills(const VadovCharacter& character);
  // Whom a player may pick.
  void GetTargetsFor(const VadovCharacter& attacker, CharacterList& validTargets, CharacterList& tauntTargets,
                     CharacterList& stealthTargets, CharacterList& aliveTargets) const;
  // Whom a skill of `self` means; these are the previous targets then. Random types draw at most once. Before the first
  // turn nobody is chosen: then GetTargets throws, and the set is empty.
  CharacterList GetTargets(ETargetType targetType, const VadovCharacter& self);
  CharacterSet GetTargetSet(ETargetType targetType, const VadovCharacter& self);
  // Types that mean the same fighters whatever state these are in.
  static constexpr bool IsFixed(ETargetType targetType) {
    using enum ETargetType;
    return targetType >= SelectedTarget && targetType <= EachCharacter && targetType != AllEnemies;
  }
  // As GetTargetSet, for a caller that doesn't want to know them. Only for a fixed type, or None for nothing.
  void PassTargets(ETargetType targetType, const VadovCharacter& self) {
    if (targetType == ETargetType::None) return;
    if (targetType == ETargetType::SelectedTarget || targetType == ETargetType::TurnOwner) {
      GetTargetSet(targetType, self);  // later it may be somebody else
    } else {
      _previousTargets = {{}, targetType, &self};
    }
  }
  void SavePreviousTargetList();
  void RestorePreviousTargetList();
  void PushMomentTargets(CharacterSet wTargets, CharacterSet kTargets);
  void PushConditionalTargets(CharacterSet xTargets, CharacterSet zTargets);
  void PopConditionalTargets();
  void PopMomentTargets(bool registerLastPop);
  void ResetRandomTargets() { _shuffleBagCharacterList.ResetCursor(); }
  // How deep the stacks are, and back to there: for a skill that failed half-way.
  struct TargetDepth {
    size_t Conditional = 0, Moment = 0, Previous = 0;
  };
  TargetDepth GetTargetDepth() const;
  void RestoreTargetDepth(TargetDepth depth);

  // Hits.cpp
  bool IsCritical(const DamageEffect& effect, const VadovCharacter& perpetrator, const VadovCharacter& target);
  bool WasDodged(const VadovCharacter& perpetrator, const VadovCharacter& target);
  bool WasCountered(const VadovCharacter& perpetrator, const VadovCharacter& target);
  static bool IsDamageImmune(const VadovCharacter& perpetrator, const VadovCharacter& target);
  DebuffResultType HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target,
                               EVadovEffectResist vadovEffectResist);
  DebuffResultType HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target, bool ignoreDebuffStats,
                               EStatusEffectType statusEffectType);
  static DebuffResultType HasAbsoluteResisted(const VadovCharacter& target, EStatusEffectType statusEffectType);
  // Takes the counters that can't happen out of the outcomes.
  std::vector<CounterSkillData> GetCounterSkillsAndFlagAsExecuted(OutcomeList& outcomes);
  std::vector<AssistSkillData> GetAssistSkill(OutcomeView outcomes);

  // Draws
  int32_t GetRandomInt(int32_t minValue, int32_t maxValueExclusive) {
    return _rngProvider.Next(minValue, maxValueExclusive);
  }
  int32_t GetRandomIndex(int32_t count) { return _rngProvider.NextIndex(count); }  // GetRandomInt(0, count), in a list
  int32_t GetRandomIndex(int32_t first, int32_t count);  // GetRandomInt(first, count), in a list
  CustomFloat GetRandomFloat() { return _rngProvider.NextDouble(); }
  CustomFloat GetRandomFloat(CustomFloat minValue, CustomFloat maxValueInclusive) {
    CustomFloat drawn = _rngProvider.NextDouble();
    return drawn * (maxValueInclusive - minValue) + minValue;
  }
  int32_t GetRandomValueInInterval(const Interval<int32_t>& interval) {  // always draws
    return GetRandomInt(interval.LowerBound, int32_t(uint32_t(interval.UpperBound) + 1));
  }
  CustomFloat GetRandomValueInInterval(const Interval<CustomFloat>& interval) {
    return GetRandomFloat(interval.LowerBound, interval.UpperBound);
  }
  void UpdateRngProvider();  // anew, from the model's seed

 private:
  struct Parties {
    CharacterSet Subject, Other;  // X and Z of a condition, W and K of a moment
  };
  // Whoever was looked up last. Hardly anybody asks, so those that were passed over are found only when somebody does.
  struct PreviousTargets {
    std::optional<CharacterSet> Found = CharacterSet();  // none: nobody was chosen
    ETargetType Type = ETargetType::None;                // of those that were passed over
    const VadovCharacter* Self = nullptr;
  };
  std::optional<CharacterSet> FindTargets(ETargetType targetType, const VadovCharacter& self);
  CharacterSet FindBest(ETargetType targetType, const VadovCharacter& self);
  CharacterSet Draw(CharacterSet candidates);
  CharacterSet GetStanding(CharacterSet group) const;
  DebuffResultType HandleDebuff(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                CustomFloat resistChance, bool ignoreDebuffStats, EStatusEffectType statusEffectType);

  VadovModel& _vadovModel;
  CharacterSet _team1, _team2;
  Xorshift32Random _rngProvider;
  ShuffleBag<VadovCharacter*> _shuffleBagCharacterList;
  // Of the triggers that are running, the innermost last. The first entry is what the last one to end has left.
  std::vector<Parties> _conditionalTargets, _momentTargets;
  PreviousTargets _previousTargets;
  std::vector<PreviousTargets> _previousTargetStack;
};

}  // namespace Quib::Battle
