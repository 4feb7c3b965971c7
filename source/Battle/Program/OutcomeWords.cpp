#include "source/Battle/Program/OutcomeWords.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Text.h"
#include "source/Battle/Common/NameInWords.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Outcomes.h"

namespace Quib::Battle {

std::string DescribeNumber(int64_t number) { return Engine::FormatValue(number, "N0"); }

std::string DescribeSkill(std::string_view skillId, const VadovCharacter& owner) {
  std::string words;
  for (size_t start = 0; start <= skillId.size();) {
    const size_t end = std::min(skillId.find('_', start), skillId.size());
    const std::string_view word = skillId.substr(start, end - start);
    start = end + 1;
    bool isNumber = std::ranges::all_of(word, [](unsigned char letter) { return std::isdigit(letter) != 0; });
    if (isNumber && start < skillId.size()) words.clear();  // "flag_1_courage": drops the first owner's name
    if (isNumber || word == owner.GameItemId()) continue;
    words.append(words.empty() ? "" : " ").append(word);
  }
  if (words.empty()) return std::string(skillId);
  words[0] = char(std::toupper(uint8_t(words[0])));
  return words;
}

static constexpr std::pair<EStatusEffectType, std::string_view> _statusWords[] = {
    {EStatusEffectType::Taunt, "draws all attacks"},
    {EStatusEffectType::Hidden, "hides"},
    {EStatusEffectType::Stun, "is stunned"},
    {EStatusEffectType::Silence, "is silenced"},
    {EStatusEffectType::Chilly, "grows cold"},
    {EStatusEffectType::Frozen, "is frozen"},
    {EStatusEffectType::RetroFrozen, "is frozen"},
    {EStatusEffectType::RetroHidden, "hides"},
    {EStatusEffectType::HealOverTime, "recovers"},
    {EStatusEffectType::DamageOverTime, "is bleeding"},
    {EStatusEffectType::DamageImmunity, "can't be hurt"},
    {EStatusEffectType::IgnoreDamageImmunity, "hurts even the immune"},
    {EStatusEffectType::SureCounter, "strikes back at every hit"},
    {EStatusEffectType::SureCritical, "makes every hit critical"},
    {EStatusEffectType::SureDodge, "dodges every hit"},
    {EStatusEffectType::SureDebuffResistance, "resists every harm"},
    {EStatusEffectType::SureDebuffAccuracy, "breaks every resistance"},
    {EStatusEffectType::DenyCounter, "can't strike back"},
    {EStatusEffectType::DenyCritical, "can't hit critically"},
    {EStatusEffectType::DenyDodge, "can't dodge"},
    {EStatusEffectType::DenyDebuffResistance, "can't resist"},
    {EStatusEffectType::DenyDebuffAccuracy, "can't break resistance"},
    {EStatusEffectType::Sturdy, "can't be knocked out at once"}};

static OutcomeWords DescribeStatus(EStatusEffectType type) {
  auto known = std::ranges::find(_statusWords, type, &std::pair<EStatusEffectType, std::string_view>::first);
  if (known != std::end(_statusWords)) return {std::string(known->second)};
  std::string words = NameInWords(type);
  if (words.ends_with(" up")) return {"has more", words.substr(0, words.size() - 3)};
  if (words.ends_with(" down")) return {"has less", words.substr(0, words.size() - 5)};
  return {"gains", words};
}

static OutcomeWords DescribeStatus(const StatusEffectAddOutcome& added) {
  OutcomeWords words = DescribeStatus(added.StatusEffectType);
  const EDurationTickEvent tick = added.OriginatingEffect->As<StatusEffectUnit>()->Duration.TickEvent;
  bool isInTurns = tick == EDurationTickEvent::TurnStart || tick == EDurationTickEvent::TurnEnd;
  if (isInTurns) words.Rest = "for " + (added.Duration == 1 ? "a turn" : std::to_string(added.Duration) + " turns");
  return words;
}

// A change that lasts only for one skill isn't mentioned, because it shows in what the skill does.
static bool LastsForASkill(const BaseEffect& effect) {
  const auto* change = effect.As<ChangeStatEffect>();
  return change && change->Duration == EffectDuration{EDurationTickEvent::Skill, Interval<int32_t>(1)};
}

static OutcomeWords DescribeChange(const StatChange& change, const BaseEffect& effect) {
  const CustomFloat delta = change.Delta();
  if (delta == CustomFloat::Zero || LastsForASkill(effect)) return {};
  const CustomFloat size = delta < CustomFloat::Zero ? -delta : delta;
  bool isWhole = change.Stat == ECharacterStat::Attack || change.Stat == ECharacterStat::Defense ||
                 change.Stat == ECharacterStat::Speed || change.Stat == ECharacterStat::MaxHealth ||
                 change.Stat == ECharacterStat::CurrentHealth;
  return {delta > CustomFloat::Zero ? "gains" : "loses",
          (isWhole ? DescribeNumber(size.ToInt()) : size.ToString("0.#%")) + " " + NameInWords(change.Stat)};
}

static OutcomeWords DescribeTurnMeter(const ChangeTurnMeterOutcome& change) {
  const int32_t percent = (change.To - change.From).ToInt();
  if (percent == 0) return {};
  return percent > 0 ? OutcomeWords{"moves", std::to_string(percent) + "%", "closer to the next turn"}
                     : OutcomeWords{"falls back by", std::to_string(-percent) + "%", "of a turn"};
}

// Describes lost statuses, and gained or lost resistances and skills. If a status moves to another fighter, its arrival
// there is an outcome of its own.
static OutcomeWords DescribePossession(const BaseEffectOutcome& outcome) {
  auto skill = [&](std::string_view id) { return DescribeSkill(id, *outcome.Perpetrator); };
  if (const auto* one = outcome.As<RemoveStatusOutcome>()) return {"is rid of", NameInWords(one->StatusEffectType)};
  if (const auto* one = outcome.As<StealLosesOutcome>()) return {"is robbed of", NameInWords(one->StatusEffectType)};
  auto change = [](CustomFloat power) {
    return power < CustomFloat::Zero ? "is less resistant to" : "grows resistant to";
  };
  if (const auto* one = outcome.As<GrantStatusEffectResistanceOutcome>()) {
    return {change(one->ResistPower), NameInWords(one->StatusEffectType)};
  }
  if (const auto* one = outcome.As<GrantVadovEffectResistanceOutcome>()) {
    return {change(one->ResistPower), NameInWords(one->VadovEffectResist)};
  }
  if (const auto* one = outcome.As<GrantSkillOutcome>()) return {"gains", skill(one->SkillId)};
  if (const auto* one = outcome.As<GrantBossBuffOutcome>()) return {"gains", skill(one->SkillId)};
  if (const auto* one = outcome.As<GrantSpecialBuffOutcome>()) return {"gains", skill(one->SkillId)};
  if (const auto* one = outcome.As<RemoveSkillOutcome>()) return {"loses", skill(one->SkillId)};
  if (const auto* one = outcome.As<RemoveBossBuffOutcome>()) return {"loses", skill(one->SkillId)};
  if (const auto* one = outcome.As<RemoveSpecialBuffOutcome>()) return {"loses", skill(one->SkillId)};
  return {};
}

// A skill that never makes its owner wait is ready at the next turn anyway.
static bool IsSoonerReady(const DecreaseCooldownOutcome& decrease) {
  return std::ranges::any_of(decrease.Target->ActiveSkills(), [&](const auto& skill) {
    return skill->Name == decrease.SkillId && (decrease.IsWarmup ? skill->Warmup : skill->Cooldown) > 0;
  });
}

OutcomeWords DescribeOutcome(const BaseEffectOutcome& outcome) {
  static constexpr OutcomeKinds resisted = AbsoluteResistVadovEffectOutcome::Kinds | ResistVadovEffectOutcome::Kinds |
                                           DebuffResistStatusEffectOutcome::Kinds |
                                           DebuffAbsoluteResistStatusEffectOutcome::Kinds;
  if (const auto* hit = outcome.As<DamageOutcome>()) {
    if (hit->PreviousHealth == 0) return {};  // a skill that reacts to a hit may hit a knocked-out fighter
    return {"takes", DescribeNumber(hit->Delta) + (hit->IsCriticalHit ? " critical" : ""), "damage"};
  }
  if (const auto* damage = outcome.As<DamageOverTimeOutcome>()) {
    return {"loses", DescribeNumber(damage->Damage), "health"};
  }
  if (outcome.IsAny(HealOutcome::Kinds | HealOverTimeOutcome::Kinds)) {
    const auto& heal = *outcome.As<IHealthChangeOutcome>();
    const int32_t regained = heal.CurrentHealth - heal.PreviousHealth;  // a heal may exceed the missing health
    return regained > 0 ? OutcomeWords{"regains", DescribeNumber(regained), "health"} : OutcomeWords{};
  }
  if (const auto* revival = outcome.As<ReviveOutcome>()) {
    return {"stands up again with", DescribeNumber(revival->CurrentHealth), "health"};
  }
  if (outcome.As<KnockoutOutcome>()) return {"is knocked out"};
  if (outcome.As<SturdyOutcome>()) return {"holds out by a hair"};
  if (outcome.As<DodgeOutcome>()) return {"dodges"};
  if (outcome.As<ImmunityOutcome>()) return {"is immune"};
  if (outcome.IsAny(resisted)) return {"resists"};
  if (const auto* added = outcome.As<StatusEffectAddOutcome>()) return DescribeStatus(*added);
  if (const auto* change = outcome.As<ChangeStatOutcome>()) return DescribeChange(*change, *outcome.OriginatingEffect);
  if (const auto* change = outcome.As<ChangeHealthStatOutcome>())
    return DescribeChange(*change, *outcome.OriginatingEffect);
  if (const auto* change = outcome.As<ChangeTurnMeterOutcome>()) return DescribeTurnMeter(*change);
  if (const auto* decrease = outcome.As<DecreaseCooldownOutcome>()) {
    if (!IsSoonerReady(*decrease)) return {};
    return {"is sooner ready for", DescribeSkill(decrease->SkillId, *outcome.Target)};
  }
  return DescribePossession(outcome);
}

}  // namespace Quib::Battle
