/*
 * Builds localization keys from ids and enum values, and looks up the texts with Localized. The
 * description of a skill takes a second step, which replaces terms in brackets with numbers worked
 * out from its owner's base values. The texts about lasting effects and resistance share
 * GetLocaleKey, which derives keys from enum names, so renaming such a value changes which text is
 * looked up. The amount by which an effect changes a stat comes from the battle's global data, and
 * is found through the enum name as well.
 */
#include "source/Game/BattleData/BattleTexts.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/core/Text.h"
#include "source/Battle/Common/NameInWords.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacterStats.h"
#include "source/Common/Localization/Localized.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

using Battle::ECharacterStat;
using Battle::ESkillType;
using Battle::EStatusEffectType;
using Battle::EVadovEffectResist;
using Engine::EnumName;
using Text = std::string_view;

std::string GetLocalizedCharacterName(const std::string& characterName) { return Localized(characterName + "_name"); }

// ---- Skills

LocalizationCharacterAttributes::LocalizationCharacterAttributes(const Battle::VadovCharacterStats& stats)
    : Attack(stats.Attack.BaseValue().ToInt()),
      Defense(stats.Defense.BaseValue().ToInt()),
      Health(stats.Health.BaseValue()),
      Speed(stats.Speed.BaseValue().ToInt()),
      CriticalChance(stats.CriticalChance.BaseValue().ToInt()) {}

static const int32_t* Find(const LocalizationCharacterAttributes& attributes, Text name) {
  using Attributes = LocalizationCharacterAttributes;
  // The names are compared exactly, so "[150-Attack]" with a capital letter finds nothing and
  // stays in the text.
  static constexpr std::pair<Text, int32_t Attributes::*> names[] = {{"attack", &Attributes::Attack},
                                                                     {"defense", &Attributes::Defense},
                                                                     {"health", &Attributes::Health},
                                                                     {"speed", &Attributes::Speed},
                                                                     {"criticalchance", &Attributes::CriticalChance}};
  for (const auto& [known, value] : names) {
    if (known == name) return &(attributes.*value);
  }
  return nullptr;
}

// "[150-attack]" is one and a half times the attack. A term that can't be worked out stays as it is.
static std::string InjectAttributeValues(Text rawDescription, const LocalizationCharacterAttributes& attributes) {
  std::string text;
  // Each round copies the text before the next bracket, then drops it from the view, so that all
  // positions below count from the bracket at 0.
  for (size_t open; (open = rawDescription.find('[')) != Text::npos;) {
    text += rawDescription.substr(0, open);
    rawDescription.remove_prefix(open);
    int32_t percent = 0;
    const char* end = rawDescription.data() + rawDescription.size();
    // Stops at the first character that isn't part of the number. A number too large for 32 bits
    // gives an error, and the term stays as it is.
    const auto number = std::from_chars(rawDescription.data() + 1, end, percent);
    const size_t close = rawDescription.find(']');
    // The name starts after the dash. In "[150-attack]" the number ends at 4, so the name starts
    // at 5 and, with the closing bracket at 11, has 6 letters.
    const size_t name = size_t(number.ptr - rawDescription.data()) + 1;
    const int32_t* value = nullptr;
    // The order matters: name < close proves that number.ptr is inside the text before it is read.
    // It also refuses an empty name, as in "[150-]", where both are 5.
    if (number.ec == std::errc() && close != Text::npos && name < close && *number.ptr == '-' && percent >= 0) {
      value = Find(attributes, rawDescription.substr(name, close - name));
    }
    // Multiplies in 64 bits, so that large values can't overflow, and divides last. The fraction
    // is cut off: 75 percent of 33 is 2475 / 100 = 24.
    text += value ? std::to_string(int64_t(percent) * *value / 100) : "[";
    // Without a value only the bracket is skipped, so a valid term after it is still found: "[see
    // [150-attack]" keeps "[see " and replaces the rest.
    rawDescription.remove_prefix(value ? close + 1 : 1);
  }
  return text + std::string(rawDescription);
}

// With the version "v2", the skill "punch" has the key "skill_name_v2_punch". Without a version it
// is "skill_name_punch", with no second underscore.
static std::string SkillKey(Text prefix, Text skill, Text skillVersion) {
  std::string key(prefix);
  if (!skillVersion.empty()) key.append(skillVersion) += '_';
  return key.append(skill);
}

std::string GetSkillName(Text skill, Text skillVersion) {
  return Localized(SkillKey("skill_name_", skill, skillVersion));
}
// Without an owner each attribute is 1, so "[150-attack]" becomes 150 * 1 / 100 = 1.
std::string GetSkillDescription(Text skill, Text skillVersion, const LocalizationCharacterAttributes& owner) {
  return InjectAttributeValues(Localized(SkillKey("skill_desc_", skill, skillVersion)), owner);
}

// isBasicAttack matters for active skills only. A type without a text of its own gives a dash,
// which isn't localized.
std::string GetSkillTypeDescription(ESkillType type, bool isBasicAttack) {
  switch (type) {
    case ESkillType::Active:
      return Localized(isBasicAttack ? "char_description_skill_basic_attack" : "char_description_skill_special_attack");
    case ESkillType::Passive:
      return Localized("char_skill_passive");
    case ESkillType::Rivalry:
      return Localized("char_skill_rivalry");
    case ESkillType::Friendship:
      return Localized("char_skill_friendship");
    case ESkillType::Nemesis:
      return Localized("char_skill_nemesis");
    default:
      return "-";
  }
}

std::string GetSynergySkillTitle(ESkillType type, Text skill, Text skillVersion) {
  // Rivalry shares the title of Nemesis here, though GetSkillTypeDescription has a separate text
  // for it.
  if (type == ESkillType::Rivalry || type == ESkillType::Nemesis) return GetSkillTypeDescription(ESkillType::Nemesis);
  if (type == ESkillType::Friendship) return GetSkillTypeDescription(type);
  return Localized("ui_text_synergy_popup_desc_skill", GetSkillName(skill, skillVersion));
}

// ---- Stats

std::string GetStatName(ECharacterStat stat) {
  // The keys can't be derived from the enum names: Defense is "defense_power" and CriticalChance
  // is "critical". A new stat needs an entry here.
  static const std::map<ECharacterStat, const char*> keys{{ECharacterStat::MaxHealth, "max_health"},
                                                          {ECharacterStat::CurrentHealth, "current_health"},
                                                          {ECharacterStat::Attack, "attack"},
                                                          {ECharacterStat::Defense, "defense_power"},
                                                          {ECharacterStat::Speed, "speed"},
                                                          {ECharacterStat::CounterChance, "counter_chance"},
                                                          {ECharacterStat::CriticalChance, "critical"},
                                                          {ECharacterStat::DodgeChance, "dodge"},
                                                          {ECharacterStat::Lifesteal, "lifesteal"},
                                                          {ECharacterStat::Piercing, "piercing"},
                                                          {ECharacterStat::CriticalDefense, "critical_defense"},
                                                          {ECharacterStat::CriticalDamage, "critical_damage"}};
  const auto key = keys.find(stat);
  // A stat without an entry gives a visible English text with its enum name instead of an error.
  return key == keys.end() ? "UNKNOWN STAT: " + EnumName(stat)
                           : Localized(std::string("info_effect_change_") + key->second);
}
std::string GetStatDescription(const std::string& statName) { return Localized(statName + "_desc"); }

// ---- Lasting effects, and resistance to them

template <class E>
static std::string WithUnderscores(E value) {
  std::string name = Battle::NameInWords(value);
  std::ranges::replace(name, ' ', '_');
  return name;
}

// The battle's number that says by how much a stat changes: StatusEffectAttackUpBonus, StatusEffectSpeedDownPenalty.
static std::optional<Battle::EGlobalVadovVariable> AmountOf(EStatusEffectType type) {
  const std::string name = EnumName(type);
  // A name with neither ending has no amount. Nor has one for which the battle defines no such
  // variable, and callers use this to tell the two kinds of effects apart.
  const char* kind = name.ends_with("Up") ? "Bonus" : name.ends_with("Down") ? "Penalty" : nullptr;
  return kind ? Engine::EnumValue<Battle::EGlobalVadovVariable>("StatusEffect" + name + kind) : std::nullopt;
}

static std::string GetLocaleKey(EStatusEffectType type) {
  // Compares the places in the enum: types up to HasRevived have keys in words without a prefix. A
  // new type inserted before it would get this form, too.
  if (type <= EStatusEffectType::HasRevived) return WithUnderscores(type);
  // Among the later types, Sturdy and those that change a stat by a known amount have the prefix.
  // The rest have their enum name in small letters, without underscores.
  if (type == EStatusEffectType::Sturdy || AmountOf(type)) return "status_" + WithUnderscores(type);
  return Engine::ToLower(EnumName(type));
}
static std::string GetLocaleKey(EVadovEffectResist resist) {
  // The same two forms as for effects, with Lifesteal as the last value that is written in words.
  return resist <= EVadovEffectResist::Lifesteal ? WithUnderscores(resist) : Engine::ToLower(EnumName(resist));
}

std::string GetLocalizedStatusEffectName(EStatusEffectType type) {
  return Localized("info_status_effect_" + GetLocaleKey(type));
}
std::string GetGrantResistTypeName(EVadovEffectResist resist) {
  return Localized("info_grant_resist_vadov_effect_" + GetLocaleKey(resist));
}
std::string GetGrantResistTypeName(EStatusEffectType type) {
  return Localized("info_grant_resist_status_effect_" + GetLocaleKey(type));
}
std::string GetResistEffectDescription(EVadovEffectResist resist) {
  return Localized("info_resist_vadov_effect_" + GetLocaleKey(resist));
}
std::string GetResistEffectDescription(EStatusEffectType type) {
  return Localized("info_resist_status_effect_" + GetLocaleKey(type));
}
std::string GetAccuracyEffectDescription(EStatusEffectType type) {
  return Localized("info_accuracy_status_effect_" + GetLocaleKey(type));
}

std::string GetLocalizedStatusEffectDescription(EStatusEffectType type, int32_t buffCount) {
  const std::string key = "info_status_effect_desc_" + GetLocaleKey(type);
  const auto amount = AmountOf(type);
  // These texts get no number, so buffCount has no influence on them.
  if (!amount) return Localized(key);
  const auto data = VadovDataProviderFactory::GetFactory();
  // Without a data provider the text still appears, with 0 as its number.
  const float each = data ? data->GetGlobalDataProvider()->operator[](*amount).ToFloat() : 0;
  // The amount is a fraction and the text gets whole percents: two buffs of 0.25 each give 2 * 100
  // * 0.25 = 50. Any remaining fraction is cut off.
  return Localized(key, int32_t(float(buffCount) * 100 * each));
}

}  // namespace Quib
