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
  VadovCharacter* Source;  // whose skill triggered the assist
  VadovCharacter* Assistant;
  ETargetType AssistantTarget;
  AssistOutcome* Outcome;
  CustomFloat DamageMultiplier;
};

// Decides who may act, which fighters a skill reaches, and how a hit turns out. It contains the battle's random number
// generator, where one draw more or less changes the rest of the battle.
class VadovValidator {
 public:
  explicit VadovValidator(VadovModel& vadovModel);

  // Targets.cpp
  bool IsBattleOver() const;
  bool IsValidAttacker(const VadovCharacter& character, bool checkStunTags) const;
  static bool CanUsePassiveSkills(const VadovCharacter& character);
  // Finds the targets that a player may pick.
  void GetTargetsFor(const VadovCharacter& attacker, CharacterList& validTargets, CharacterList& tauntTargets,
                     CharacterList& stealthTargets, CharacterList& aliveTargets) const;
  // Finds the targets of a skill of `self`, and remembers them as the previous targets. Draws at most one random
  // number, for random types. As long as there is no selected target or turn owner, GetTargets throws for these types,
  // and GetTargetSet returns an empty set.
  CharacterList GetTargets(ETargetType targetType, const VadovCharacter& self);
  CharacterSet GetTargetSet(ETargetType targetType, const VadovCharacter& self);
  // True for types that mean the same fighters in whatever state they are.
  static constexpr bool IsFixed(ETargetType targetType) {
    using enum ETargetType;
    return targetType >= SelectedTarget && targetType <= EachCharacter && targetType != AllEnemies;
  }
  // Remembers the previous targets like GetTargetSet, but looks them up only if they are needed later. Only for fixed
  // types; does nothing for None.
  void NoteTargets(ETargetType targetType, const VadovCharacter& self) {
    if (targetType == ETargetType::None) return;
    if (targetType == ETargetType::SelectedTarget || targetType == ETargetType::TurnOwner) {
      GetTargetSet(targetType, self);  // looked up now, as it may change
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
  // The sizes of the target stacks, by which they are restored after a skill has failed.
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
  // Removes counter-attacks that can't happen from the outcomes.
  std::vector<CounterSkillData> GetCounterSkillsAndFlagAsExecuted(OutcomeList& outcomes);
  std::vector<AssistSkillData> GetAssistSkill(OutcomeView outcomes);

  // Random numbers
  int32_t GetRandomInt(int32_t minValue, int32_t maxValueExclusive) {
    return _rngProvider.Next(minValue, maxValueExclusive);
  }
  int32_t GetRandomIndex(int32_t count) { return _rngProvider.NextIndex(count); }  // like GetRandomInt, for an index
  int32_t GetRandomIndex(int32_t first, int32_t count);                            // from first to below count
  CustomFloat GetRandomFloat() { return _rngProvider.NextDouble(); }
  CustomFloat GetRandomFloat(CustomFloat minValue, CustomFloat maxValueInclusive) {
    CustomFloat drawn = _rngProvider.NextDouble();
    return drawn * (maxValueInclusive - minValue) + minValue;
  }
  int32_t GetRandomValueInInterval(const Interval<int32_t>& interval) {  // always draws a number
    return GetRandomInt(interval.LowerBound, int32_t(uint32_t(interval.UpperBound) + 1));
  }
  CustomFloat GetRandomValueInInterval(const Interval<CustomFloat>& interval) {
    return GetRandomFloat(interval.LowerBound, interval.UpperBound);
  }
  void UpdateRngProvider();  // restarts it with the model's seed

 private:
  struct Parties {
    CharacterSet Subject, Other;  // X and Z of a condition, W and K of a moment
  };
  // The fighters that were looked up last. They are rarely needed, so NoteTargets only notes how to find them.
  struct PreviousTargets {
    std::optional<CharacterSet> Found = CharacterSet();  // nullopt if nobody was selected
    ETargetType Type = ETargetType::None;                // noted by NoteTargets, like Self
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
  // The targets of the running triggers, the innermost last. The first entry always exists: it contains all fighters,
  // later the targets of a trigger that has ended.
  std::vector<Parties> _conditionalTargets, _momentTargets;
  PreviousTargets _previousTargets;
  std::vector<PreviousTargets> _previousTargetStack;
};

}  // namespace Quib::Battle
