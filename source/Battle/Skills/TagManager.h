#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

// The words that the rules themselves use: name in the code, text in the data.
// clang-format off
#define GENERAL_TAGS(tag) \
  tag(AttackerArchetype, "tag_archetype_attacker") \
  tag(DefenderArchetype, "tag_archetype_defender") \
  tag(SupportArchetype, "tag_archetype_support") \
  tag(NemesisTag, "tag_nemesis") \
  tag(KnockedOutTag, "is_dead") \
  tag(TAG_LEFT_TEAM, "tag_team_left") \
  tag(TAG_RIGHT_TEAM, "tag_team_right") \
  tag(TAG_BOSS, "group_boss")
#define STATUS_TAGS(tag) \
  tag(STURDY, "status_sturdy") \
  tag(GAME_MODE_ZAPH_RND, "game_mode_zaph_rnd") \
  tag(GAME_MODE_ALLIANCE_WARS, "game_mode_alliance_wars") \
  tag(GAME_MODE_ARENA, "game_mode_arena") \
  tag(GAME_MODE_BRAWL, "game_mode_brawl") \
  tag(GAME_MODE_CAMPAIGN, "game_mode_campaign") \
  tag(GAME_MODE_ENDURANCE_TOWER, "game_mode_endurance_tower") \
  tag(POSITIVE_EFFECT, "status_positive") \
  tag(NEGATIVE_EFFECT, "status_negative") \
  tag(IS_DISARMED, "is_disarmed") \
  tag(IS_DISABLED, "is_disabled") \
  tag(Shock, "skill_rnd_robot_shock_status_effect_active")
// The tags of each status effect: its own, then those that it shares with others.
#define STATUS_EFFECTS(effect) \
  effect(Taunt, "status_taunt", Taunt, POSITIVE_EFFECT) \
  effect(Hidden, "status_hidden", Hidden, POSITIVE_EFFECT) \
  effect(SureCounter, "status_sure_counter", SureCounter, POSITIVE_EFFECT) \
  effect(SureCritical, "status_sure_critical", SureCritical, POSITIVE_EFFECT) \
  effect(SureDodge, "status_sure_dodge", SureDodge, POSITIVE_EFFECT) \
  effect(HealOverTime, "status_heal_over_time", HealOverTime, POSITIVE_EFFECT) \
  effect(AttackUp, "status_attack_up", AttackUp, POSITIVE_EFFECT) \
  effect(DefenseUp, "status_defense_up", DefenseUp, POSITIVE_EFFECT) \
  effect(SpeedUp, "status_speed_up", SpeedUp, POSITIVE_EFFECT) \
  effect(CounterChanceUp, "status_counter_chance_up", CounterChanceUp, POSITIVE_EFFECT) \
  effect(CriticalChanceUp, "status_critical_chance_up", CriticalChanceUp, POSITIVE_EFFECT) \
  effect(DodgeChanceUp, "status_dodge_chance_up", DodgeChanceUp, POSITIVE_EFFECT) \
  effect(Stun, "status_stun", Stun, NEGATIVE_EFFECT, IS_DISARMED, IS_DISABLED) \
  effect(DenyCounter, "status_deny_counter", DenyCounter, NEGATIVE_EFFECT) \
  effect(DenyCritical, "status_deny_critical", DenyCritical, NEGATIVE_EFFECT) \
  effect(DenyDodge, "status_deny_dodge", DenyDodge, NEGATIVE_EFFECT) \
  effect(Silence, "status_silence", Silence, NEGATIVE_EFFECT, IS_DISARMED) \
  effect(DamageOverTime, "status_damage_over_time", DamageOverTime, NEGATIVE_EFFECT) \
  effect(AttackDown, "status_attack_down", AttackDown, NEGATIVE_EFFECT) \
  effect(DefenseDown, "status_defense_down", DefenseDown, NEGATIVE_EFFECT) \
  effect(SpeedDown, "status_speed_down", SpeedDown, NEGATIVE_EFFECT) \
  effect(CounterChanceDown, "status_counter_chance_down", CounterChanceDown, NEGATIVE_EFFECT) \
  effect(CriticalChanceDown, "status_critical_chance_down", CriticalChanceDown, NEGATIVE_EFFECT) \
  effect(DodgeChanceDown, "status_dodge_chance_down", DodgeChanceDown, NEGATIVE_EFFECT) \
  effect(Chilly, "status_chilly", Chilly, NEGATIVE_EFFECT) \
  effect(Frozen, "status_frozen", Frozen, NEGATIVE_EFFECT, IS_DISARMED, IS_DISABLED) \
  effect(PIERCING_UP, "status_piercing_up", PiercingUp, POSITIVE_EFFECT) \
  effect(PIERCING_DOWN, "status_piercing_down", PiercingDown, NEGATIVE_EFFECT) \
  effect(CRITICAL_DAMAGE_UP, "status_critical_damage_up", CriticalDamageUp, POSITIVE_EFFECT) \
  effect(CRITICAL_DAMAGE_DOWN, "status_critical_damage_down", CriticalDamageDown, NEGATIVE_EFFECT) \
  effect(CRITICAL_DEFENSE_UP, "status_critical_defense_up", CriticalDefenseUp, POSITIVE_EFFECT) \
  effect(CRITICAL_DEFENSE_DOWN, "status_critical_defense_down", CriticalDefenseDown, NEGATIVE_EFFECT) \
  effect(SURE_DEBUFF_RESISTANCE, "status_sure_debuff_resistance", SureDebuffResistance, POSITIVE_EFFECT) \
  effect(DENY_DEBUFF_RESISTANCE, "status_deny_debuff_resistance", DenyDebuffResistance, NEGATIVE_EFFECT) \
  effect(SURE_DEBUFF_ACCURACY, "status_sure_debuff_accuracy", SureDebuffAccuracy, POSITIVE_EFFECT) \
  effect(DENY_DEBUFF_ACCURACY, "status_deny_debuff_accuracy", DenyDebuffAccuracy, NEGATIVE_EFFECT) \
  effect(DEBUFF_RESISTANCE_UP, "status_debuff_resistance_up", DebuffResistanceUp, POSITIVE_EFFECT) \
  effect(DEBUFF_RESISTANCE_DOWN, "status_debuff_resistance_down", DebuffResistanceDown, NEGATIVE_EFFECT) \
  effect(DEBUFF_ACCURACY_UP, "status_debuff_accuracy_up", DebuffAccuracyUp, POSITIVE_EFFECT) \
  effect(DEBUFF_ACCURACY_DOWN, "status_debuff_accuracy_down", DebuffAccuracyDown, NEGATIVE_EFFECT) \
  effect(HEALING_UP, "status_healing_up", HealingUp, POSITIVE_EFFECT) \
  effect(HEALING_DOWN, "status_healing_down", HealingDown, NEGATIVE_EFFECT) \
  effect(RECOVERY_UP, "status_recovery_up", RecoveryUp, POSITIVE_EFFECT) \
  effect(RECOVERY_DOWN, "status_recovery_down", RecoveryDown, NEGATIVE_EFFECT) \
  effect(DAMAGE_UP, "status_damage_up", DamageUp, POSITIVE_EFFECT) \
  effect(DAMAGE_DOWN, "status_damage_down", DamageDown, NEGATIVE_EFFECT) \
  effect(DAMAGE_RESISTANCE_UP, "status_damage_resistance_up", DamageResistanceUp, POSITIVE_EFFECT) \
  effect(DAMAGE_RESISTANCE_DOWN, "status_damage_resistance_down", DamageResistanceDown, NEGATIVE_EFFECT) \
  effect(DamageImmunity, "damage_immunity", DamageImmunity, POSITIVE_EFFECT) \
  effect(IgnoreDamageImmunity, "ignore_damage_immunity", IgnoreDamageImmunity, POSITIVE_EFFECT) \
  effect(HAS_REVIVED, "has_revived", HasRevived, POSITIVE_EFFECT)
// clang-format on

// A tag of a fighter. Each text is stored only once in the process, so comparing tags is cheap. Letter case matters.
// The empty tag stands for "no tag".
class Tag {
 public:
  constexpr Tag() = default;
  explicit Tag(std::string_view text);  // thread-safe; texts are never freed, so use it for data only, never for input
  static std::optional<Tag> Find(std::string_view text);  // finds existing tags only

  const std::string& Text() const;
  Tag Folded() const;  // the same for all spellings that differ only in letter case
  constexpr int32_t Index() const { return _index; }
  constexpr bool IsEmpty() const { return _index == 0; }
  constexpr bool operator==(const Tag&) const = default;

 private:
  friend struct TagManager;
  explicit constexpr Tag(int32_t index) : _index(index) {}
  int32_t _index = 0;
};

struct TagManager {
  enum Word : int32_t {
    NoWord,
#define NUMBER(name, text, ...) Number##name,
    GENERAL_TAGS(NUMBER) STATUS_TAGS(NUMBER) STATUS_EFFECTS(NUMBER)
#undef NUMBER
        WordCount  // the tags with lower numbers are the rules' own
  };
#define CONSTANT(name, text, ...) static constexpr Tag name{Number##name};
  GENERAL_TAGS(CONSTANT)
  static constexpr std::string_view TAG_TEAM_SLOT = "slot_";  // followed by the slot, from 1

  struct StatusEffect {
    STATUS_TAGS(CONSTANT)
    STATUS_EFFECTS(CONSTANT)
#undef CONSTANT
    static constexpr std::string_view ABSOLUTE_RESISTANCE_PREFIX = "has_absolute_resistance_";
    static std::span<const Tag> GetTags(EStatusEffectType statusEffectType);  // unknown: none, and an error in the log
  };

  static constexpr Tag GetWord(int32_t number) { return Tag(number); }  // of a Word
  static std::vector<Tag> GetBuffTags(ECharacterStat stat, CustomFloat changeAmount);
  static std::vector<Tag> GetAbsoluteResistanceEffectTags(std::span<const EStatusEffectType> statusEffectResistances,
                                                          std::span<const EVadovEffectResist> vadovEffectResistances);
};

}  // namespace Quib::Battle
