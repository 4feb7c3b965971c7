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
  tag(Taunt, "status_taunt") \
  tag(Hidden, "status_hidden") \
  tag(SureCounter, "status_sure_counter") \
  tag(SureCritical, "status_sure_critical") \
  tag(SureDodge, "status_sure_dodge") \
  tag(HealOverTime, "status_heal_over_time") \
  tag(AttackUp, "status_attack_up") \
  tag(DefenseUp, "status_defense_up") \
  tag(SpeedUp, "status_speed_up") \
  tag(CounterChanceUp, "status_counter_chance_up") \
  tag(CriticalChanceUp, "status_critical_chance_up") \
  tag(DodgeChanceUp, "status_dodge_chance_up") \
  tag(Stun, "status_stun") \
  tag(DenyCounter, "status_deny_counter") \
  tag(DenyCritical, "status_deny_critical") \
  tag(DenyDodge, "status_deny_dodge") \
  tag(Silence, "status_silence") \
  tag(DamageOverTime, "status_damage_over_time") \
  tag(AttackDown, "status_attack_down") \
  tag(DefenseDown, "status_defense_down") \
  tag(SpeedDown, "status_speed_down") \
  tag(CounterChanceDown, "status_counter_chance_down") \
  tag(CriticalChanceDown, "status_critical_chance_down") \
  tag(DodgeChanceDown, "status_dodge_chance_down") \
  tag(Chilly, "status_chilly") \
  tag(Frozen, "status_frozen") \
  tag(PIERCING_UP, "status_piercing_up") \
  tag(PIERCING_DOWN, "status_piercing_down") \
  tag(CRITICAL_DAMAGE_UP, "status_critical_damage_up") \
  tag(CRITICAL_DAMAGE_DOWN, "status_critical_damage_down") \
  tag(CRITICAL_DEFENSE_UP, "status_critical_defense_up") \
  tag(CRITICAL_DEFENSE_DOWN, "status_critical_defense_down") \
  tag(SURE_DEBUFF_RESISTANCE, "status_sure_debuff_resistance") \
  tag(DENY_DEBUFF_RESISTANCE, "status_deny_debuff_resistance") \
  tag(SURE_DEBUFF_ACCURACY, "status_sure_debuff_accuracy") \
  tag(DENY_DEBUFF_ACCURACY, "status_deny_debuff_accuracy") \
  tag(DEBUFF_RESISTANCE_UP, "status_debuff_resistance_up") \
  tag(DEBUFF_RESISTANCE_DOWN, "status_debuff_resistance_down") \
  tag(DEBUFF_ACCURACY_UP, "status_debuff_accuracy_up") \
  tag(DEBUFF_ACCURACY_DOWN, "status_debuff_accuracy_down") \
  tag(STURDY, "status_sturdy") \
  tag(HEALING_UP, "status_healing_up") \
  tag(HEALING_DOWN, "status_healing_down") \
  tag(RECOVERY_UP, "status_recovery_up") \
  tag(RECOVERY_DOWN, "status_recovery_down") \
  tag(DAMAGE_UP, "status_damage_up") \
  tag(DAMAGE_DOWN, "status_damage_down") \
  tag(DAMAGE_RESISTANCE_UP, "status_damage_resistance_up") \
  tag(DAMAGE_RESISTANCE_DOWN, "status_damage_resistance_down") \
  tag(DamageImmunity, "damage_immunity") \
  tag(IgnoreDamageImmunity, "ignore_damage_immunity") \
  tag(HAS_REVIVED, "has_revived") \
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
// clang-format on

// A mark of a fighter. Each text is known once in the process, so that comparing and looking up costs nothing; letter
// case matters. The empty tag stands for "no tag".
class Tag {
 public:
  constexpr Tag() = default;
  explicit Tag(std::string_view text);  // from any thread; texts stay known for ever, so only from data, never input
  static std::optional<Tag> Find(std::string_view text);  // only among the known

  const std::string& Text() const;
  Tag Folded() const;  // one and the same for all spellings that differ only in letter case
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
#define NUMBER(name, text) Number##name,
    GENERAL_TAGS(NUMBER) STATUS_TAGS(NUMBER)
#undef NUMBER
        WordCount  // below it lie the tags of the rules: a few machine words hold one bit for each
  };
#define CONSTANT(name, text) static constexpr Tag name{Number##name};
  GENERAL_TAGS(CONSTANT)
  static constexpr std::string_view TAG_TEAM_SLOT = "slot_";  // followed by the slot, from 1

  struct StatusEffect {
    STATUS_TAGS(CONSTANT)
#undef CONSTANT
    static constexpr std::string_view ABSOLUTE_RESISTANCE_PREFIX = "has_absolute_resistance_";
    static std::span<const Tag> GetTags(EStatusEffectType statusEffectType);  // unknown: none, and a line on stderr
  };

  static constexpr Tag GetWord(int32_t number) { return Tag(number); }  // of a Word
  static std::vector<Tag> GetBuffTags(ECharacterStat stat, CustomFloat changeAmount);
  static std::vector<Tag> GetAbsoluteResistanceEffectTags(std::span<const EStatusEffectType> statusEffectResistances,
                                                          std::span<const EVadovEffectResist> vadovEffectResistances);
};

}  // namespace Quib::Battle
