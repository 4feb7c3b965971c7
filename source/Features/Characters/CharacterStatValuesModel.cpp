#include "source/Features/Characters/CharacterStatValuesModel.h"

#include <cmath>

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/Models/CharacterAttributeData.h"

namespace Quib {

using Battle::CustomFloat;
using Stat = Battle::EStatBoostType;

int32_t CharacterStatGain::OfCoreStat(const CharacterAttributeData& character, Stat stat, CustomFloat boost) {
  return (CustomFloat(character.CoreStat(stat, {}, {})) * boost).Ceiling().ToInt();
}

int32_t CharacterStatGain::PercentOfPower(int32_t boostedPower, int32_t basePower) {
  return basePower == 0 ? 0 : int32_t(std::ceil(float(boostedPower - basePower) / float(basePower) * 100));
}

// ---- Core stats

static std::string WithCommas(int32_t number) { return StringUtils::ToUnitPresentationCommaOnly(number); }

static constexpr std::pair<Stat, std::string CharacterStatValuesModel::*> _coreTexts[] = {
    {Stat::Attack, &CharacterStatValuesModel::Attack},
    {Stat::Defense, &CharacterStatValuesModel::Defense},
    {Stat::Health, &CharacterStatValuesModel::Health},
    {Stat::Speed, &CharacterStatValuesModel::Speed}};

static std::string AndMore(int32_t base, int32_t added) {
  return StringUtils::TryFormat("{0}<color=#31a11d> (+{1})</color>", WithCommas(base), WithCommas(added));
}

void CharacterStatValuesModel::UpdateValues(const CharacterAttributeData& character, bool splitBoostValues) {
  const auto boosted = [&](Stat stat) {
    return character.CoreStat(stat, character.StatBoost(stat), character.GadgetTotalBoost(stat));
  };
  Power = WithCommas(splitBoostValues ? character.BasePower() : character.Power());
  if (splitBoostValues && character.HasAnyBoostApplied()) {
    Power = AndMore(character.BasePower(), character.Power() - character.BasePower());
  }
  for (const auto& [stat, text] : _coreTexts) {
    const int32_t base = character.CoreStat(stat, {}, {});
    const bool isBoosted = character.StatBoost(stat) > CustomFloat::Zero;
    this->*text = !splitBoostValues ? WithCommas(boosted(stat))
                  : isBoosted       ? AndMore(base, std::max(1, boosted(stat) - base))
                                    : WithCommas(base);
  }
}

// ---- All stats

using Advanced = AdvancedCharacterStatValuesModel;

struct BoostTexts {
  Stat Of;
  std::string Advanced::*ByStatBoosts, Advanced::*ByGadgets;
};
static constexpr BoostTexts _coreBoosts[] = {
    {Stat::Attack, &Advanced::AttackBoost, &Advanced::AttackGadgetsTotalBoost},
    {Stat::Defense, &Advanced::DefenseBoost, &Advanced::DefenseGadgetsTotalBoost},
    {Stat::Health, &Advanced::HealthBoost, &Advanced::HealthGadgetsTotalBoost},
    {Stat::Speed, &Advanced::SpeedBoost, &Advanced::SpeedGadgetsTotalBoost}};

struct SecondaryTexts : BoostTexts {
  std::string Advanced::* Total;
};
static constexpr SecondaryTexts _secondary[] = {
    {{Stat::Piercing, &Advanced::PiercingBoost, &Advanced::PiercingGadgetsTotalBoost}, &Advanced::Piercing},
    {{Stat::CriticalDamage, &Advanced::CriticalDamageBoost, &Advanced::CriticalDamageGadgetsTotalBoost},
     &Advanced::CriticalDamage},
    {{Stat::CriticalDefense, &Advanced::CriticalDefenseBoost, &Advanced::CriticalDefenseGadgetsTotalBoost},
     &Advanced::CriticalDefense},
    {{Stat::DebuffResistance, &Advanced::DebuffResistanceBoost, &Advanced::DebuffResistanceGadgetsTotalBoost},
     &Advanced::DebuffResistance},
    {{Stat::DebuffAccuracy, &Advanced::DebuffAccuracyBoost, &Advanced::DebuffAccuracyGadgetsTotalBoost},
     &Advanced::DebuffAccuracy}};

static std::string Green(const std::string& text) {
  return StringUtils::TryFormat("<color=#31a11d> {0}</color>", text);
}
static std::string Percent(CustomFloat share) { return (share * 100).ToString("F1") + "%"; }
static std::string GreenPercent(CustomFloat share) { return share == CustomFloat::Zero ? "-" : Green(Percent(share)); }
static std::string GreenPercentOfPower(int32_t boostedPower, int32_t basePower) {
  const int32_t percent = CharacterStatGain::PercentOfPower(boostedPower, basePower);
  return boostedPower == basePower || basePower == 0 ? "-" : Green(std::to_string(percent) + "%");
}

void AdvancedCharacterStatValuesModel::UpdateValues(const CharacterAttributeData& character) {
  CharacterStatValuesModel::UpdateValues(character, false);
  StatsBoostPower = GreenPercentOfPower(character.StatsBoostPower(), character.BasePower());
  GadgetsBoostPower = GreenPercentOfPower(character.GadgetsBoostPower(), character.BasePower());
  const auto added = [&](Stat stat, CustomFloat boost) {
    const int32_t amount = CharacterStatGain::OfCoreStat(character, stat, boost);
    return amount == 0 ? "-" : Green(WithCommas(amount));
  };
  for (const BoostTexts& text : _coreBoosts) {
    this->*text.ByStatBoosts = added(text.Of, character.StatBoost(text.Of));
    this->*text.ByGadgets = added(text.Of, character.GadgetTotalBoost(text.Of));
  }
  for (const SecondaryTexts& text : _secondary) {
    const CustomFloat statBoost = character.StatBoost(text.Of), gadgets = character.GadgetTotalBoost(text.Of);
    const CustomFloat total = statBoost + gadgets;
    this->*text.Total = total == CustomFloat::Zero ? "-" : Percent(total);
    this->*text.ByStatBoosts = GreenPercent(statBoost);
    this->*text.ByGadgets = GreenPercent(gadgets);
  }
}

}  // namespace Quib
