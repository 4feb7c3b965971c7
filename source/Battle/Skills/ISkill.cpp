#include "source/Battle/Skills/ISkill.h"

#include "source/Battle/Flow/VadovValidator.h"

namespace Quib::Battle {

static constexpr ActivationMoments _never = 1u << 31;  // no moment has this bit

// Looks up somebody, or nobody, without a draw and without an error.
static bool IsPlain(const CharacterConstraint& constraint) {
  using Form = CharacterConstraint::Form;
  if (constraint.Is == Form::TargetType) return VadovValidator::IsFixed(constraint.Target);
  return constraint.Is != Form::Logical && constraint.Target == ETargetType::None;
}

// An outcome class without which nobody is left for X.
static OutcomeKinds GetNeededOutcomes(const Condition& condition) {
  if (!condition.XOutcomes.empty()) return condition.XOutcomes.front().Kinds;
  if (condition.ZOutcomes.empty() || condition.ZOutcomes.front().NarrowsOne()) return 0;
  return condition.ZOutcomes.front().Kinds;
}

static Occasion GetOccasion(const Condition& condition) {
  switch (condition.Is) {
    case Condition::Form::Constant:
      return {.Moments = condition.Pass ? 0 : _never};
    case Condition::Form::CountTag:
      return {.Moments = ~_never & ~MomentBit(condition.MomentToNotActivate)};
    case Condition::Form::Composed:  // what stands behind a part that fails is not asked
      return condition.Parts.empty() ? Occasion() : GetOccasion(condition.Parts.front());
    case Condition::Form::Chance:
      return {};
    case Condition::Form::Built:
      break;
  }
  Occasion occasion{.Moments = condition.Moments};
  bool isPlain = condition.TargetTypeCardinality() != ETargetCardinality::All;
  for (const auto* constraints : {&condition.X, &condition.Z}) {
    for (const CharacterConstraint& constraint : *constraints) {
      isPlain &= IsPlain(constraint);
      if (constraint.Is == CharacterConstraint::Form::TargetType) occasion.LooksUp = constraint.Target;
    }
  }
  if (isPlain) occasion.Outcomes = GetNeededOutcomes(condition);
  return occasion;
}

static Occasion GetOccasion(const MomentValidator& validator, const Condition& condition) {
  if (!validator.IsConstant) return GetOccasion(validator.Condition);
  return validator.AlwaysPass ? GetOccasion(condition) : Occasion{.Moments = _never};
}

// All of them together. The last look-up counts, which is known where all wait for the same moments.
static Occasion GetOccasion(const std::vector<Trigger>& triggers) {
  if (triggers.empty()) return {.Moments = _never};
  Occasion all = triggers.front().When;
  for (const Trigger& trigger : triggers) {
    const Occasion& one = trigger.When;
    bool isAlike = one.Moments == all.Moments && one.Outcomes != 0 && all.Outcomes != 0;
    all.Outcomes = isAlike ? all.Outcomes | one.Outcomes : 0;
    all.Moments = one.Moments == 0 || all.Moments == 0 ? 0 : all.Moments | one.Moments;
    if (one.LooksUp != ETargetType::None) all.LooksUp = one.LooksUp;
  }
  return all;
}

Trigger::Trigger(Battle::MomentValidator momentValidator, Battle::Condition condition,
                 std::vector<std::unique_ptr<const BaseEffect>> effects)
    : MomentValidator(std::move(momentValidator)),
      Condition(std::move(condition)),
      Effects(std::move(effects)),
      When(GetOccasion(MomentValidator, Condition)) {}

std::string Trigger::ToString() const {
  std::string indent = "\n" + std::string(25, ' ');
  if (Effects.empty()) return indent + "- This Trigger has NO Effects";
  std::string text;
  for (size_t i = 0; i < Effects.size(); ++i) {
    text += indent + "- Effect " + std::to_string(i) + ":" + (Effects[i] ? Effects[i]->ToString() : "");
  }
  return text;
}

ISkill::ISkill() : _triggers(std::make_shared<const std::vector<Trigger>>()), _when{.Moments = _never} {}

ISkill::ISkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
               std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion,
               ESkillType skillType, std::vector<Trigger> triggers)
    : Id(std::move(id)),
      Name(std::move(name)),
      Icon(std::move(icon)),
      Animation(std::move(animation)),
      Dependency(std::move(prevUpgradeId)),
      NextSkillId(std::move(nextUpgradeId)),
      Available(true),
      Warmup(warmup),
      Cooldown(cooldown),
      SkillVersion(std::move(skillVersion)),
      InjectedSkill(skillType == ESkillType::Injectable),
      SkillType(InjectedSkill ? ESkillType::Invisible : skillType),
      _triggers(std::make_shared<const std::vector<Trigger>>(std::move(triggers))),
      _when(GetOccasion(*_triggers)) {}

bool ISkill::IsRepresentedAsPassive() const {
  return SkillType == ESkillType::Passive || SkillType == ESkillType::Invisible || SkillType == ESkillType::Injectable;
}

std::string ISkill::ToString() const {
  std::string indent = "\n" + std::string(17, ' ') + "- ";
  std::string text = indent + "Id: " + Id + indent + "Name: " + Name + indent +
                     "SkillType: " + Engine::EnumName(SkillType) + indent + "Animation: " + Animation + indent +
                     "Dependency: " + Dependency + indent + "NextSkillId: " + NextSkillId + indent +
                     "Available: " + (Available ? "True" : "False") + indent + "Warmup: " + std::to_string(Warmup) +
                     indent + "Cooldown: " + std::to_string(Cooldown) + indent + "SkillVersion: " + SkillVersion +
                     indent + "InjectedSkill: " + (InjectedSkill ? "True" : "False") + indent + "Triggers: ";
  for (size_t i = 0; i < Triggers().size(); ++i) {
    text += "\n" + std::string(21, ' ') + "- Trigger " + std::to_string(i) + ": " + Triggers()[i].ToString();
  }
  return text;
}

ToggleSkill::ToggleSkill(std::string id, std::string name, std::string icon, std::string animation,
                         std::string prevUpgradeId, std::string nextUpgradeId, int32_t warmup, int32_t cooldown,
                         std::string skillVersion, ESkillType skillType, Battle::Condition condition,
                         std::vector<Trigger> triggers)
    : ISkill(std::move(id), std::move(name), std::move(icon), std::move(animation), std::move(prevUpgradeId),
             std::move(nextUpgradeId), warmup, cooldown, std::move(skillVersion), skillType, std::move(triggers)),
      Condition(std::make_shared<const Battle::Condition>(std::move(condition))) {}

}  // namespace Quib::Battle
