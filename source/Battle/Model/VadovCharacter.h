#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "source/Battle/Model/ActiveEffects.h"
#include "source/Battle/Model/VadovCharacterResistances.h"
#include "source/Battle/Model/VadovCharacterStats.h"
#include "source/Battle/Model/VadovCharacterTags.h"
#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Battle/Skills/ISkill.h"

namespace Quib::Battle {

class BattleArena;
class VadovContext;
class VadovPassiveToggleSkill;
struct Condition;
struct ToggleSkill;

ENUM(ECharacterArchetype, None, Attacker, Defender, Support)

// A skill that a fighter can choose, with its own cooldown.
class VadovActiveSkill : public ISkill {
 public:
  explicit VadovActiveSkill(const ISkill& skill);

  const std::string_view FamilyName;  // the name without its level; empty: none
  int32_t CurrentCooldown() const { return _currentCooldown; }
  bool HasWarmedUp() const { return _hasWarmedUp; }  // stays true once the skill was usable
  bool IsOnCooldown() const { return _currentCooldown > 0; }
  bool IsAvailable(bool isAttackerSilenced) const;
  void StartCooldown() { _currentCooldown = Cooldown + 1; }
  void ReduceCooldown(int32_t amount);  // throws ArgumentError for less than 0
  static std::string_view GetSkillFamilyName(std::string_view name);

 private:
  int32_t _currentCooldown;
  bool _hasWarmedUp;
};

// A skill that is triggered automatically.
class VadovPassiveSkill : public ISkill {
 public:
  explicit VadovPassiveSkill(const ISkill& skill) : ISkill(skill) {}
  static VadovPassiveSkill& Create(const ISkill& skill, BattleArena& arena);  // a toggle skill becomes a toggle one
  VadovPassiveToggleSkill* AsToggle();

 protected:
  VadovPassiveSkill(const ISkill& skill, bool isToggle) : ISkill(skill), _isToggle(isToggle) {}

 private:
  const bool _isToggle = false;
};

class VadovPassiveToggleSkill : public VadovPassiveSkill {
 public:
  explicit VadovPassiveToggleSkill(const ToggleSkill& skill);
  const Battle::Condition* const Condition;
  bool IsTurnedOn() const { return _isTurnedOn; }
  void Toggle(bool toggle) { _isTurnedOn = toggle; }

 private:
  bool _isTurnedOn = false;
};
inline VadovPassiveToggleSkill* VadovPassiveSkill::AsToggle() {
  return _isToggle ? static_cast<VadovPassiveToggleSkill*>(this) : nullptr;
}

using ActiveSkillList = std::vector<VadovActiveSkill*>;
using PassiveSkillList = std::vector<VadovPassiveSkill*>;

// A fighter in one battle, allocated in the battle's arena like its skills. Never leaves its team, because a
// knocked-out fighter can be revived.
class VadovCharacter : public Engine::Object, public IRestrictedCharacter {
 public:
  const std::string UniqueId;  // in the battle, and the name of its scene object
  const std::string Name;
  const std::string RegionId;
  const int32_t Power;      // set by the caller; used only for scores and traces
  const int32_t Promotion;  // as owned, not capped by the rank
  const EVadovTeam Team;
  const std::vector<Tag> NemesisTags;
  VadovCharacterStats Stats;
  VadovCharacterTags Tags;
  const ECharacterArchetype Archetype;
  VadovCharacterActiveEffects ActiveEffects;
  VadovCharacterResistances Resistances;
  VadovCharacterResistances AbsoluteResistances;  // 1: immune
  int32_t TurnCount = 0;
  int32_t Index = 0;  // among all fighters of the battle

  VadovCharacter(std::string gameItemId, std::string gameItemName, std::string regionId, int32_t level, int32_t quality,
                 int32_t evolution, int32_t promotion, int32_t power, EVadovTeam team,
                 const VadovCharacterStats& baseStats, VadovCharacterTags initialTags,
                 ActiveSkillList initialActiveSkills, PassiveSkillList initialPassiveSkills,
                 std::vector<Tag> nemesisTags);

  const std::string& GameItemId() const override { return _gameItemId; }
  int32_t Level() const override { return _level; }
  int32_t Quality() const override { return _quality; }
  int32_t Evolution() const override { return _evolution; }
  void ForgetGrowth() { _level = _quality = _evolution = 1; }  // doesn't change the stats
  int32_t PromotionBuffing() const;

  // The skills of the current set. Loop over them by index, because running skills may add or remove some.
  const ActiveSkillList& ActiveSkills() const { return _skillSetStack.back().ActiveSkills; }
  const PassiveSkillList& PassiveSkills() const { return _skillSetStack.back().PassiveSkills; }
  void GetAvailableSkills(BattlePooledList<VadovActiveSkill*>& availableSkills, bool mustIgnoreSilencedState) const;
  bool HasAvailableSkills() const;  // valid ones, whatever their cooldown
  void AddSkill(VadovActiveSkill& skill);
  void AddSkill(VadovPassiveSkill& skill);
  // Removes the first skill with that id, in any letter case. Returns null if there is none.
  VadovActiveSkill* RemoveActiveSkill(std::string_view skillId);
  VadovPassiveSkill* RemovePassiveSkill(std::string_view skillId);
  void StackSkills(ActiveSkillList activeSkills, PassiveSkillList passiveSkills);
  bool UnstackSkills();  // false if only the first set is left
  size_t SkillSetCount() const { return _skillSetStack.size(); }
  int32_t SkillChangeCount() const { return _skillChangeCount; }  // how often skills were added or removed
  void InjectScoringRuleSkills(const ActiveSkillList& activeSkills, const PassiveSkillList& passiveSkills);

  bool IsSilenced() const { return Tags.HasTag(TagManager::StatusEffect::Silence); }
  bool IsStunned() const { return Tags.HasTag(TagManager::StatusEffect::Stun); }
  bool IsFrozen() const { return Tags.HasTag(TagManager::StatusEffect::Frozen); }
  bool IsDisabled() const { return Tags.HasTag(TagManager::StatusEffect::IS_DISABLED); }
  bool HasDiedJustNow() const { return _hasDiedJustNow; }  // during the current action
  void SetHasDiedJustNow(bool hasDied) { _hasDiedJustNow = hasDied; }
  bool IsKnockedOut() const { return Stats.Health.CurrentValue() < 1; }
  bool IsAlive() const { return Stats.Health.CurrentValue() > 0; }
  int32_t GetLostHp() const { return Stats.Health.BaseValue() - Stats.Health.CurrentValue(); }
  void Damage(int32_t damageAmount);
  void Heal(int32_t healAmount);    // no effect on a knocked-out one
  void Revive(int32_t lifeAmount);  // also works on one who isn't knocked out
  void ApplyLostHpDamage() { Stats.Health.ApplyLostHpDamage(); }

  CustomFloat ActionTimer() const { return _actionTimer; }
  void TickActionTimer(CustomFloat speedMultiplier, int32_t ticks = 1);
  CustomFloat ShiftActionTimer(CustomFloat amount, CustomFloat maxActionTimer);  // returns the change within the bar
  int32_t ExtraActions() const { return _extraActions; }
  int32_t AddExtraActions(int32_t count) {  // the data may use the highest number for "forever"
    if (__builtin_add_overflow(_extraActions, count, &_extraActions)) _extraActions = INT32_MAX;
    return _extraActions;
  }

  void OnTurnStart(VadovContext& context);
  void OnTurnEnd(VadovContext& context);

  // Throws ArgumentError for a value that isn't a stat. Maximum and current health are one stat without a range, for
  // which GetRangeStat returns null.
  FloatRangeStat* GetRangeStat(ECharacterStat stat);
  CustomFloat GetStatValue(ECharacterStat stat) const;
  std::string ToString() const;

 private:
  struct SkillSet {
    ActiveSkillList ActiveSkills;
    PassiveSkillList PassiveSkills;
  };
  const std::string _gameItemId;
  int32_t _level, _quality, _evolution;
  std::vector<SkillSet> _skillSetStack;  // never empty
  CustomFloat _actionTimer;
  int32_t _extraActions = 0;
  int32_t _skillChangeCount = 0;
  bool _hasDiedJustNow = false;
};

}  // namespace Quib::Battle
