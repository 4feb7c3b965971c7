#pragma once

#include <cstdint>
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
  // Appends; the whole list then is the previous target list. Random types draw at most once.
  void GetTargets(ETargetType targetType, VadovCharacter& self, CharacterList& targets);
  // Types that mean the same fighters whatever state these are in.
  static constexpr bool IsFixed(ETargetType targetType) {
    using enum ETargetType;
    return targetType >= SelectedTarget && targetType <= EachCharacter && targetType != AllEnemies;
  }
  CharacterSet GetFixedTargets(ETargetType targetType, const VadovCharacter& self) const;
  // As GetTargets; nobody in an empty place.
  CharacterSet GetTargetSet(ETargetType targetType, VadovCharacter& self);
  // As GetTargets, for a caller that doesn't want to know them. Only for a fixed type, or None for nothing.
  void PassTargets(ETargetType targetType, VadovCharacter& self) {
    if (targetType == ETargetType::None) return;
    const bool isChosen = targetType <= ETargetType::TurnOwner;
    _previousTargets.Type = isChosen ? ETargetType::Self : targetType;
    _previousTargets.Self = isChosen ? GetChosen(targetType) : &self;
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
  VadovCharacter* GetChosen(ETargetType targetType) const;
  void AddTargets(ETargetType targetType, VadovCharacter& self, CharacterList& targets);
  void AddRandomTarget(const std::vector<VadovCharacter*>& group, const VadovCharacter* excluded, bool isKnockedOut,
                       CharacterList& targets);
  DebuffResultType HandleDebuff(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                CustomFloat resistChance, bool ignoreDebuffStats, EStatusEffectType statusEffectType);

  // Whoever was looked up last. Hardly anybody asks, so targets of a fixed type are collected only when somebody does.
  struct PreviousTargets {
    ETargetType Type = ETargetType::None;  // none: the list. Self: the one fighter, or nobody
    VadovCharacter* Self = nullptr;
    CharacterList List;
  };
  VadovModel& _vadovModel;
  CharacterSet _team1, _team2;
  Xorshift32Random _rngProvider;
  ShuffleBag<VadovCharacter*> _shuffleBagCharacterList;
  PreviousTargets _previousTargets;
  std::vector<CharacterSet> _conditionalTargetXStack, _conditionalTargetZStack;
  std::vector<CharacterSet> _conditionalTargetWStack, _conditionalTargetKStack;
  std::vector<PreviousTargets> _previousTargetStack;
  CharacterSet _lastPoppedXFromStack, _lastPoppedZFromStack, _lastPoppedWFromStack, _lastPoppedKFromStack;
};

}  // namespace Quib::Battle
