// How players read skills, stats and lasting effects.

#include <charconv>
#include <map>

#include "engine/core/Text.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacterStats.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

using Battle::ECharacterStat;
using Battle::ESkillType;
using Battle::EStatusEffectType;
using Battle::EVadovEffectResist;
using Engine::EnumName;
using Text = std::string_view;

static std::string Joined(std::initializer_list<Text> parts) {
  std::string text;
  for (Text part : parts) text += part;
  return text;
}

std::string LocalizationService::CamelCaseToUnderScoreLocaleKey(Text text) {
  auto isSmall = [](char letter) { return letter >= 'a' && letter <= 'z'; };
  auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  std::string key;
  for (char letter : text) {
    if (!key.empty() && isSmall(key.back()) && isCapital(letter)) key += '_';
    key += letter;
  }
  return key;
}

// ---- Skills

LocalizationCharacterAttributes::LocalizationCharacterAttributes(const Battle::VadovCharacterStats& stats)
    : Attack(stats.Attack.BaseValue().ToInt()),
      Defense(stats.Defense.BaseValue().ToInt()),
      Health(stats.Health.BaseValue()),
      Speed(stats.Speed.BaseValue().ToInt()),
      CriticalChance(stats.CriticalChance.BaseValue().ToInt()) {}

static const int32_t* Find(const LocalizationCharacterAttributes& attributes, Text name) {
  using Attributes = LocalizationCharacterAttributes;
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
  for (size_t open; (open = rawDescription.find('[')) != Text::npos;) {
    text += rawDescription.substr(0, open);
    rawDescription.remove_prefix(open);
    int32_t percent = 0;
    const char* end = rawDescription.data() + rawDescription.size();
    const auto number = std::from_chars(rawDescription.data() + 1, end, percent);
    const size_t close = rawDescription.find(']');
    const size_t name = size_t(number.ptr - rawDescription.data()) + 1;
    const int32_t* value = nullptr;
    if (number.ec == std::errc() && close != Text::npos && name < close && *number.ptr == '-' && percent >= 0) {
      value = Find(attributes, rawDescription.substr(name, close - name));
    }
    text += value ? std::to_string(int64_t(percent) * *value / 100) : "[";
    rawDescription.remove_prefix(value ? close + 1 : 1);
  }
  return text + std::string(rawDescription);
}

static std::string SkillKey(Text prefix, Text skill, Text skillVersion) {
  return Joined({prefix, skillVersion, skillVersion.empty() ? "" : "_", skill});
}

std::string LocalizationService::GetSkillName(Text skill, Text skillVersion) {
  return Localize(SkillKey("skill_name_", skill, skillVersion));
}
std::string LocalizationService::GetSkillDescription(Text skill, Text skillVersion,
                                                     const LocalizationCharacterAttributes& owner) {
  return InjectAttributeValues(Localize(SkillKey("skill_desc_", skill, skillVersion)), owner);
}
std::string LocalizationService::GetSkillUpgradeDescription(Text skill) {
  return Localize(Joined({"skill_upgrade_desc_", skill}));
}

std::string LocalizationService::GetSkillTypeDescription(ESkillType type, bool isBasicAttack) {
  switch (type) {
    case ESkillType::Active:
      return Localize(isBasicAttack ? "char_description_skill_basic_attack" : "char_description_skill_special_attack");
    case ESkillType::Passive:
      return Localize("char_skill_passive");
    case ESkillType::Rivalry:
      return Localize("char_skill_rivalry");
    case ESkillType::Friendship:
      return Localize("char_skill_friendship");
    case ESkillType::Nemesis:
      return Localize("char_skill_nemesis");
    default:
      return "-";
  }
}

std::string LocalizationService::GetSynergySkillTitle(ESkillType type, Text skill, Text skillVersion) {
  if (type == ESkillType::Rivalry || type == ESkillType::Nemesis) return GetSkillTypeDescription(ESkillType::Nemesis);
  if (type == ESkillType::Friendship) return GetSkillTypeDescription(type);
  return StringUtils::TryFormat(Localize("ui_text_synergy_popup_desc_skill"), GetSkillName(skill, skillVersion));
}

std::string LocalizationService::GetSynergyTagsLocalization(const std::vector<std::string>& tags) {
  std::string lines;
  for (const std::string& tag : tags) lines += Localize(tag) + "\n";
  return lines;
}

// ---- Stats

std::string LocalizationService::GetStatName(ECharacterStat stat) {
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
  return key == keys.end() ? "UNKNOWN STAT: " + EnumName(stat) : Localize(Joined({"info_effect_change_", key->second}));
}
std::string LocalizationService::GetStatDescription(Text statName) { return Localize(Joined({statName, "_desc"})); }

// ---- Lasting effects, and resistance to them

static std::string WithUnderscores(Text name) {
  return Engine::ToLower(LocalizationService::CamelCaseToUnderScoreLocaleKey(name));
}

// The battle's number that says by how much a stat changes: StatusEffectAttackUpBonus, StatusEffectSpeedDownPenalty.
static std::optional<Battle::EGlobalVadovVariable> AmountOf(EStatusEffectType type) {
  const std::string name = EnumName(type);
  const char* kind = name.ends_with("Up") ? "Bonus" : name.ends_with("Down") ? "Penalty" : nullptr;
  return kind ? Engine::EnumValue<Battle::EGlobalVadovVariable>("StatusEffect" + name + kind) : std::nullopt;
}

static std::string GetLocaleKey(EStatusEffectType type) {
  const std::string name = EnumName(type);
  if (type <= EStatusEffectType::HasRevived) return WithUnderscores(name);
  if (type == EStatusEffectType::Sturdy || AmountOf(type)) return "status_" + WithUnderscores(name);
  return Engine::ToLower(name);
}
static std::string GetLocaleKey(EVadovEffectResist resist) {
  const std::string name = EnumName(resist);
  return resist <= EVadovEffectResist::Lifesteal ? WithUnderscores(name) : Engine::ToLower(name);
}

std::string LocalizationService::GetLocalizedStatusEffectName(EStatusEffectType type) {
  return Localize("info_status_effect_" + GetLocaleKey(type));
}
std::string LocalizationService::GetGrantResistTypeName(EVadovEffectResist resist) {
  return Localize("info_grant_resist_vadov_effect_" + GetLocaleKey(resist));
}
std::string LocalizationService::GetGrantResistTypeName(EStatusEffectType type) {
  return Localize("info_grant_resist_status_effect_" + GetLocaleKey(type));
}
std::string LocalizationService::GetResistEffectDescription(EVadovEffectResist resist) {
  return Localize("info_resist_vadov_effect_" + GetLocaleKey(resist));
}
std::string LocalizationService::GetResistEffectDescription(EStatusEffectType type) {
  return Localize("info_resist_status_effect_" + GetLocaleKey(type));
}
std::string LocalizationService::GetAccuracyEffectDescription(EStatusEffectType type) {
  return Localize("info_accuracy_status_effect_" + GetLocaleKey(type));
}

float LocalizationService::GetStatChangeAmount(EStatusEffectType statusEffectType) {
  const auto amount = AmountOf(statusEffectType);
  if (!amount) {
    throw Engine::OutOfRangeError("[LocalizationService::GetStatChangeAmount] Invalid status effect type",
                                  "statusEffectType");
  }
  const auto data = VadovDataProviderFactory::GetFactory();
  return data ? data->GetGlobalDataProvider()->operator[](*amount).ToFloat() : 0;
}

std::string LocalizationService::GetLocalizedStatusEffectDescription(EStatusEffectType type, int32_t buffCount) {
  const std::string text = Localize("info_status_effect_desc_" + GetLocaleKey(type));
  if (!AmountOf(type)) return text;
  return StringUtils::TryFormat(text, int32_t(float(buffCount) * 100 * GetStatChangeAmount(type)));
}

}  // namespace Quib
