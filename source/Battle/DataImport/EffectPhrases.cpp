#include "source/Battle/DataImport/EffectPhrases.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"

namespace Quib::Battle {

// What a record says of an effect. Each kind of effect reads its power and its parameter in its own way.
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
  // One text names both kinds of resistances: each reading passes over the other's words.
  std::vector<EStatusEffectType> StatusResistances() const { return ParseStatusEffectTypes(Parameter, false); }
  std::vector<EVadovEffectResist> EffectResistances() const { return ParseEffectResistances(Parameter, false); }
};
using EffectPointer = std::unique_ptr<const BaseEffect>;
using EffectBuilder = EffectPointer (*)(const EffectContent& content);

template <class Effect, class... A>  // the effect's own values, before those that all have
static EffectPointer Make(const EffectContent& c, A&&... values) {
  return std::make_unique<Effect>(std::forward<A>(values)..., c.Chance, c.Target, c.FeedbackStep);
}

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

static EffectPointer ApplyStatus(const EffectContent& c, bool randomize) {
  return std::make_unique<ApplyStatusEffect>(c.StatusEffects(), ParseInterval(c.Power), randomize, c.Duration, c.Chance,
                                             c.Target, c.FeedbackStep, /*ignoreDebuffStats=*/false);
}

static EffectPointer DealDamage(const EffectContent& c, bool canDealCriticalDamage, bool invisible) {
  return std::make_unique<DamageEffect>(canDealCriticalDamage, c.PowerOr(0), c.Variance(), c.Chance, c.Target,
                                        c.FeedbackStep, invisible);
}

static EffectPointer DealPercentDamage(const EffectContent& c, int32_t defaultPower, bool invisible) {
  return std::make_unique<DamagePercentEffect>(c.PowerOr(defaultPower), c.Variance(), c.Chance, c.Target,
                                               c.FeedbackStep, invisible);
}

static EffectPointer DecreaseCooldown(const EffectContent& c, bool isWarmup) {
  std::string skillId(IsEmptyValue(c.Parameter) ? "" : TrimBlanks(c.Parameter));
  return std::make_unique<DecreaseCooldownEffect>(skillId, c.Count(), c.Chance, c.Target, c.FeedbackStep, isWarmup);
}

static EffectPointer ChangeAbsoluteResistance(const EffectContent& c, bool isRemoving) {
  return std::make_unique<ChangeAbsoluteResistanceEffect>(c.StatusResistances(), c.EffectResistances(),
                                                          EffectDuration::Permanent(), c.Chance, c.Target,
                                                          c.FeedbackStep, isRemoving);
}

static EffectPointer GrantSpecialBuff(const EffectContent& c) {
  std::string vfx, icon, sideIcon;
  NewVadovEffectFactory::TryParseSpecialBuffParam(c.Power, vfx, icon, sideIcon);
  return std::make_unique<GrantSpecialBuffEffect>(c.Text(), c.Duration, c.Chance, c.Target, c.FeedbackStep, vfx, icon,
                                                  sideIcon);
}

// Only the basic damages can be critical.
static const PhraseTable<EffectBuilder>& GetBuilders() {
  using C = EffectContent;
  using enum EChangeStatMethod;
  using enum EHealEffectStatSource;
  static const PhraseTable<EffectBuilder> builders(
      "BaseEffect",
      {{"none", nullptr},
       {"apply status effect", [](const C& c) { return ApplyStatus(c, false); }},
       {"apply random status effect", [](const C& c) { return ApplyStatus(c, true); }},
       {"assist",
        [](const C& c) -> EffectPointer {
          return std::make_unique<AssistEffect>(c.PowerOr(1), c.Chance, c.Target,
                                                ParseTargetType(c.Parameter, ETargetType::None), c.FeedbackStep);
        }},
       {"change stat flat",
        [](const C& c) { return Make<ChangeStatEffect>(c, c.PowerOr(0), Flat, c.Stat(), c.Duration); }},
       {"change stat percent",
        [](const C& c) { return Make<ChangeStatEffect>(c, c.PowerOr(1), TotalMultiplier, c.Stat(), c.Duration); }},
       {"change stat base multiplier",
        [](const C& c) { return Make<ChangeStatEffect>(c, c.PowerOr(1), BaseMultiplier, c.Stat(), c.Duration); }},
       {"change turn meter", [](const C& c) { return Make<ChangeTurnMeterEffect>(c, c.PowerOr(0)); }},
       {"convert status effect", [](const C& c) { return Make<ConvertStatusEffect>(c, c.StatusEffects(), c.Count()); }},
       {"deal basic damage", [](const C& c) { return DealDamage(c, true, false); }},
       {"deal damage", [](const C& c) { return DealDamage(c, false, false); }},
       {"deal percent damage", [](const C& c) { return DealPercentDamage(c, 1, false); }},
       {"deal invisible basic damage", [](const C& c) { return DealDamage(c, true, true); }},
       {"deal invisible damage", [](const C& c) { return DealDamage(c, false, true); }},
       {"deal invisible percent damage", [](const C& c) { return DealPercentDamage(c, 0, true); }},
       {"decrease cooldown", [](const C& c) { return DecreaseCooldown(c, false); }},
       {"decrease warm-up", [](const C& c) { return DecreaseCooldown(c, true); }},
       {"grant boss buff", [](const C& c) { return Make<GrantBossBuffEffect>(c, c.Text(), c.Duration); }},
       {"grant resistance",
        [](const C& c) {
          return Make<GrantResistanceEffect>(c, c.StatusResistances(), c.EffectResistances(), c.Duration, c.PowerOr(1));
        }},
       {"grant skill", [](const C& c) { return Make<GrantSkillEffect>(c, c.Text(), c.Duration); }},
       {"grant special buff", GrantSpecialBuff},
       {"grant tag", [](const C& c) { return Make<GrantTagEffect>(c, GetTags(c.Parameter), c.Count(), c.Duration); }},
       {"heal based on caster", [](const C& c) { return Make<HealEffect>(c, c.PowerOr(0), c.Stat(), Perpetrator); }},
       {"heal based on target", [](const C& c) { return Make<HealEffect>(c, c.PowerOr(0), c.Stat(), Target); }},
       {"remove boss buff", [](const C& c) { return Make<RemoveBossBuffEffect>(c, c.Text()); }},
       {"remove skill", [](const C& c) { return Make<RemoveSkillEffect>(c, c.Text()); }},
       {"remove special buff", [](const C& c) { return Make<RemoveSpecialBuffEffect>(c, c.Text()); }},
       {"remove status effect", [](const C& c) { return Make<RemoveStatusEffect>(c, c.StatusEffects(), c.Count()); }},
       {"remove tag", [](const C& c) { return Make<RemoveTagEffect>(c, GetTags(c.Parameter), c.Count()); }},
       {"scramble status effect",
        [](const C& c) { return Make<ScrambleEffect>(c, c.StatusEffects(), ParseInterval(c.Power)); }},
       {"steal status effect", [](const C& c) { return Make<StealStatusEffect>(c, c.StatusEffects(), c.Count()); }},
       {"use skill", [](const C& c) { return Make<UseSkillEffect>(c, c.Text()); }},
       {"revive", [](const C& c) { return Make<ReviveEffect>(c, c.PowerOr(0), c.Stat(), Perpetrator); }},
       {"idle swap",
        [](const C& c) -> EffectPointer {
          return std::make_unique<IdleSwapEffect>(c.Text(), c.Duration, c.Target, c.FeedbackStep);
        }},
       {"score points", [](const C& c) { return Make<ScorePointsEffect>(c, c.PowerOr(0), c.Text()); }},
       {"complete achievement", [](const C& c) { return Make<BattleAchievementCompleteEffect>(c, c.Text()); }},
       {"ambiance", [](const C& c) { return Make<AmbianceEffect>(c, c.Text()); }},
       {"stack skills", [](const C& c) { return Make<StackSkillsEffect>(c, GetSkillIds(c.Parameter), false); }},
       {"stack active skills", [](const C& c) { return Make<StackSkillsEffect>(c, GetSkillIds(c.Parameter), true); }},
       {"unstack skills", [](const C& c) { return Make<UnstackSkillsEffect>(c); }},
       {"grant extra action", [](const C& c) { return Make<GrantExtraActionEffect>(c, c.Count()); }},
       {"grant absolute resistance", [](const C& c) { return ChangeAbsoluteResistance(c, false); }},
       {"remove absolute resistance", [](const C& c) { return ChangeAbsoluteResistance(c, true); }},
       {"visual flytext",
        [](const C& c) { return Make<VisualVadovEffect>(c, std::string(c.Name), std::string(c.Power), c.Text()); }}});
  return builders;
}

std::vector<std::string> NewVadovEffectFactory::GetPhrases() { return GetBuilders().GetPhrases(); }

// The shared values must read for every effect, also where it makes no use of them.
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
