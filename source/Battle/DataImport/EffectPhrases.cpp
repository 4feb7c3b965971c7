#include "source/Battle/DataImport/EffectPhrases.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"

namespace Quib::Battle {

// The texts of an effect's record. Each kind of effect interprets power and parameter in its own way.
struct EffectContent {
  std::string_view Name, Power, Parameter;
  EffectDuration Duration;
  CustomFloat Chance;
  ETargetType Target;
  int32_t FeedbackStep;

  CustomFloat PowerOr(int32_t defaultValue) const { return ParsePercent(Power, CustomFloat(defaultValue)); }
  int32_t Count() const { return PowerOr(0).ToInt(); }
  std::string Text() const { return std::string(Parameter); }
  ECharacterStat Stat() const { return ParseStat(Parameter); }
  CustomFloat Variance() const { return ParsePercent(Parameter, CustomFloat::Zero); }
  std::vector<EStatusEffectType> StatusEffects() const { return ParseStatusEffectTypes(Parameter, true); }
  // One text lists both kinds of resistances. Each function ignores the words of the other kind.
  std::vector<EStatusEffectType> StatusResistances() const { return ParseStatusEffectTypes(Parameter, false); }
  std::vector<EVadovEffectResist> EffectResistances() const { return ParseEffectResistances(Parameter, false); }
};
using EffectPointer = std::unique_ptr<const BaseEffect>;
using EffectBuilder = EffectPointer (*)(const EffectContent& content);

static std::vector<Tag> GetTags(std::string_view list) {
  std::vector<Tag> tags;
  for (size_t start = 0; start <= list.size();) {
    size_t end = std::min(list.find_first_of(", ", start), list.size());
    if (end > start) tags.emplace_back(list.substr(start, end - start));
    start = end + 1;
  }
  return tags;
}

static std::vector<std::string> GetSkillIds(std::string_view list) {
  std::vector<std::string> skillIds;
  for (size_t start = 0; start <= list.size();) {
    size_t end = std::min(list.find(';', start), list.size());
    skillIds.emplace_back(TrimBlanks(list.substr(start, end - start)));
    start = end + 1;
  }
  return skillIds;
}

// Sets the values that all effects have, then calls `set` for those that only this kind of effect has.
template <class Effect>
static EffectPointer Make(const EffectContent& content, void (*set)(Effect& effect, const EffectContent& content)) {
  auto effect = std::make_unique<Effect>();
  effect->Chance = content.Chance;
  effect->Target = content.Target;
  effect->FeedbackStep = content.FeedbackStep;
  if constexpr (std::derived_from<Effect, BaseTimedEffect>) effect->Duration = content.Duration;
  set(*effect, content);
  return effect;
}
template <auto Set>
static EffectPointer Build(const EffectContent& content) {
  return Make(content, +Set);
}

template <bool IsRandom>
static void ApplyStatus(ApplyStatusEffect& effect, const EffectContent& content) {
  effect.StatusEffectTypes = content.StatusEffects();
  effect.Amount = ParseInterval(content.Power);
  effect.Randomize = IsRandom;
}

template <class Effect, int32_t DefaultPower, bool IsInvisible>
static void DealDamage(Effect& effect, const EffectContent& content) {
  effect.Power = content.PowerOr(DefaultPower);
  effect.Variance = content.Variance();
  effect.Invisible = IsInvisible;
}
template <bool IsInvisible>
static void DealBasicDamage(DamageEffect& effect, const EffectContent& content) {  // only this can be critical
  DealDamage<DamageEffect, 0, IsInvisible>(effect, content);
  effect.CanDealCriticalDamage = true;
}

template <EChangeStatMethod Method, int32_t DefaultPower>
static void ChangeStat(ChangeStatEffect& effect, const EffectContent& content) {
  effect.SetChange(content.Stat(), Method, content.PowerOr(DefaultPower));
}

template <class Effect, EHealEffectStatSource Source>
static void Heal(Effect& effect, const EffectContent& content) {
  effect.Power = content.PowerOr(0);
  effect.Stat = content.Stat();
  effect.StatSource = Source;
}

template <bool IsWarmup>
static void DecreaseCooldown(DecreaseCooldownEffect& effect, const EffectContent& content) {
  if (!IsEmptyValue(content.Parameter)) effect.SkillId = TrimBlanks(content.Parameter);
  effect.Reduction = content.Count();
  effect.IsWarmup = IsWarmup;
}

template <bool IsRemoving>
static void ChangeAbsoluteResistance(ChangeAbsoluteResistanceEffect& effect, const EffectContent& content) {
  effect.SetResistances(content.StatusResistances(), content.EffectResistances());
  effect.Duration = EffectDuration::Permanent();
  effect.IsRemoving = IsRemoving;
}

template <class Effect>
static void NameSkill(Effect& effect, const EffectContent& content) {
  effect.SkillId = content.Text();
}

template <bool IsActiveOnly>
static void StackSkills(StackSkillsEffect& effect, const EffectContent& content) {
  effect.SkillsToStack = GetSkillIds(content.Parameter);
  effect.ActiveOnly = IsActiveOnly;
}

static const PhraseTable<EffectBuilder>& GetBuilders() {
  using enum EChangeStatMethod;
  using enum EHealEffectStatSource;
  static const PhraseTable<EffectBuilder> builders(
      "BaseEffect",
      {{"none", nullptr},
       {"apply status effect", Build<ApplyStatus<false>>},
       {"apply random status effect", Build<ApplyStatus<true>>},
       {"assist", Build<[](AssistEffect& effect, const EffectContent& content) {
          effect.Power = content.PowerOr(1);
          effect.AssistantTargetType = ParseTargetType(content.Parameter, ETargetType::None);
        }>},
       {"change stat flat", Build<ChangeStat<Flat, 0>>},
       {"change stat percent", Build<ChangeStat<TotalMultiplier, 1>>},
       {"change stat base multiplier", Build<ChangeStat<BaseMultiplier, 1>>},
       {"change turn meter",
        Build<[](ChangeTurnMeterEffect& effect, const EffectContent& content) { effect.Power = content.PowerOr(0); }>},
       {"convert status effect", Build<[](ConvertStatusEffect& effect, const EffectContent& content) {
          effect.ConvertibleEffects = content.StatusEffects();
          effect.ConvertCount = content.Count();
        }>},
       {"deal basic damage", Build<DealBasicDamage<false>>},
       {"deal damage", Build<DealDamage<DamageEffect, 0, false>>},
       {"deal percent damage", Build<DealDamage<DamagePercentEffect, 1, false>>},
       {"deal invisible basic damage", Build<DealBasicDamage<true>>},
       {"deal invisible damage", Build<DealDamage<DamageEffect, 0, true>>},
       {"deal invisible percent damage", Build<DealDamage<DamagePercentEffect, 0, true>>},
       {"decrease cooldown", Build<DecreaseCooldown<false>>},
       {"decrease warm-up", Build<DecreaseCooldown<true>>},
       {"grant boss buff", Build<NameSkill<GrantBossBuffEffect>>},
       {"grant resistance", Build<[](GrantResistanceEffect& effect, const EffectContent& content) {
          effect.StatusEffectResistances = content.StatusResistances();
          effect.VadovEffectResistances = content.EffectResistances();
          effect.Power = content.PowerOr(1);
        }>},
       {"grant skill", Build<NameSkill<GrantSkillEffect>>},
       {"grant special buff", Build<[](GrantSpecialBuffEffect& effect, const EffectContent& content) {
          effect.SkillId = content.Text();
          NewVadovEffectFactory::TryParseSpecialBuffParam(content.Power, effect.VfxName, effect.BuffStackIcon,
                                                          effect.BuffStackSideIcon);
        }>},
       {"grant tag", Build<[](GrantTagEffect& effect, const EffectContent& content) {
          effect.ApplyTags(GetTags(content.Parameter));
          effect.Count = content.Count();
        }>},
       {"heal based on caster", Build<Heal<HealEffect, Perpetrator>>},
       {"heal based on target", Build<Heal<HealEffect, Target>>},
       {"remove boss buff", Build<NameSkill<RemoveBossBuffEffect>>},
       {"remove skill", Build<NameSkill<RemoveSkillEffect>>},
       {"remove special buff", Build<NameSkill<RemoveSpecialBuffEffect>>},
       {"remove status effect", Build<[](RemoveStatusEffect& effect, const EffectContent& content) {
          effect.RemovableEffects = content.StatusEffects();
          effect.RemoveCount = content.Count();
        }>},
       {"remove tag", Build<[](RemoveTagEffect& effect, const EffectContent& content) {
          effect.RemovableTags = GetTags(content.Parameter);
          effect.Count = content.Count();
        }>},
       {"scramble status effect", Build<[](ScrambleEffect& effect, const EffectContent& content) {
          effect.AffectedStatusEffectTypes = content.StatusEffects();
          effect.AffectedStatusEffectsPerTarget = ParseInterval(content.Power);
        }>},
       {"steal status effect", Build<[](StealStatusEffect& effect, const EffectContent& content) {
          effect.StealableEffects = content.StatusEffects();
          effect.StealCount = content.Count();
        }>},
       {"use skill", Build<NameSkill<UseSkillEffect>>},
       {"revive", Build<Heal<ReviveEffect, Perpetrator>>},
       {"idle swap", Build<[](IdleSwapEffect& effect, const EffectContent& content) {
          effect.IdleAnimationName = content.Text();
          effect.Chance = CustomFloat::One;
        }>},
       {"score points", Build<[](ScorePointsEffect& effect, const EffectContent& content) {
          effect.RelatedSkill = content.Text();
          effect.Power = content.PowerOr(0);
        }>},
       {"complete achievement", Build<[](BattleAchievementCompleteEffect& effect, const EffectContent& content) {
          effect.RelatedSkill = content.Text();
        }>},
       {"ambiance",
        Build<[](AmbianceEffect& effect, const EffectContent& content) { effect.Ambiance = content.Text(); }>},
       {"stack skills", Build<StackSkills<false>>},
       {"stack active skills", Build<StackSkills<true>>},
       {"unstack skills", Build<[](UnstackSkillsEffect&, const EffectContent&) {}>},
       {"grant extra action", Build<[](GrantExtraActionEffect& effect, const EffectContent& content) {
          effect.ActionsToGrant = content.Count();
        }>},
       {"grant absolute resistance", Build<ChangeAbsoluteResistance<false>>},
       {"remove absolute resistance", Build<ChangeAbsoluteResistance<true>>},
       {"visual flytext", Build<[](VisualVadovEffect& effect, const EffectContent& content) {
          effect.EffectName = content.Name;
          effect.Parameter1 = content.Text();
          effect.Parameter2 = content.Power;
        }>}});
  return builders;
}

std::vector<std::string> NewVadovEffectFactory::GetPhrases() { return GetBuilders().GetPhrases(); }

// The shared values must be valid for every effect, even if it doesn't use them.
std::unique_ptr<const BaseEffect> NewVadovEffectFactory::CreateEffect(
    std::string_view conditionContent, std::string_view effectName, std::string_view durationContent,
    std::string_view chanceContent, std::string_view powerContent, std::string_view targetContent,
    std::string_view parameter, std::string_view feedbackStepContent) {
  if (effectName.empty()) return nullptr;
  const EffectBuilder* builder = GetBuilders().Find(effectName);
  if (!builder) throw Engine::ArgumentError("Invalid effect name: " + std::string(effectName));
  if (!*builder) return nullptr;
  int32_t feedbackStep = 0;
  ReadInteger(feedbackStepContent, feedbackStep);
  return (*builder)({effectName, powerContent, parameter, ParseDuration(conditionContent, durationContent),
                     ParsePercent(chanceContent, CustomFloat::One), ParseTargetType(targetContent, ETargetType::None),
                     feedbackStep});
}

bool NewVadovEffectFactory::TryParseSpecialBuffParam(std::string_view param, std::string& vfx, std::string& icon,
                                                     std::string& sideIcon) {
  vfx = icon = sideIcon = "";
  if (Engine::ToLower(param) == "none") return false;
  for (size_t start = 0; start < param.size();) {
    size_t end = std::min(param.find(',', start), param.size());
    std::string_view piece = param.substr(start, end - start);
    size_t colon = piece.find(':');
    if (colon == std::string_view::npos || piece.find(':', colon + 1) != std::string_view::npos) break;
    std::string name = Engine::ToLower(TrimBlanks(piece.substr(0, colon)));
    std::string value = Engine::ToLower(TrimBlanks(piece.substr(colon + 1)));
    if (name == "vfx") vfx = value;
    if (name == "icon") icon = value;
    if (name == "sideicon") sideIcon = value;
    start = end + 1;
  }
  return !vfx.empty() || !icon.empty() || !sideIcon.empty();
}

}  // namespace Quib::Battle
