#include "source/Battle/Skills/ISkill.h"

#include "source/Battle/Skills/Trigger.h"

namespace Quib::Battle {

Trigger::Trigger(Battle::MomentValidator momentValidator, Battle::Condition condition,
                 std::vector<std::unique_ptr<const BaseEffect>> effects)
    : MomentValidator(std::move(momentValidator)),
      Condition(std::move(condition)),
      Effects(std::move(effects)),
      When(MomentValidator, Condition) {}

std::string Trigger::ToString() const {
  std::string indent = "\n" + std::string(25, ' ');
  if (Effects.empty()) return indent + "- This Trigger has NO Effects";
  std::string text;
  for (size_t i = 0; i < Effects.size(); ++i) {
    text += indent + "- Effect " + std::to_string(i) + ":" + (Effects[i] ? Effects[i]->ToString() : "");
  }
  return text;
}

ISkill::Data::~Data() = default;

ISkill::ISkill(const Data& data)
    : Id(data.Id),
      Name(data.Name),
      Icon(data.Icon),
      Animation(data.Animation),
      Dependency(data.Dependency),
      NextSkillId(data.NextSkillId),
      SkillVersion(data.SkillVersion),
      ExceptionMessage(data.ExceptionMessage),
      Available(data.Available),
      Warmup(data.Warmup),
      Cooldown(data.Cooldown),
      SkillType(data.SkillType == ESkillType::Injectable ? ESkillType::Invisible : data.SkillType),
      InjectedSkill(data.SkillType == ESkillType::Injectable),
      _data(data) {}

static const std::string* GetCalledSkill(const BaseEffect* effect) {
  if (!effect) return nullptr;
  if (const auto* use = effect->As<UseSkillEffect>()) return &use->SkillId;
  if (const auto* grant = effect->As<GrantSkillEffect>()) return &grant->SkillId;
  if (const auto* grant = effect->As<GrantSpecialBuffEffect>()) return &grant->SkillId;
  if (const auto* grant = effect->As<GrantBossBuffEffect>()) return &grant->SkillId;
  return nullptr;
}

ISkill::ISkill(std::unique_ptr<Data> data) : ISkill(*data) {
  for (const Trigger& trigger : data->Triggers) {
    data->When.Add(trigger.When);
    for (const auto& effect : trigger.Effects) {
      if (const std::string* id = GetCalledSkill(effect.get())) data->CalledSkills.push_back(*id);
    }
  }
  _ownData = std::move(data);
}

ISkill::ISkill() : ISkill(std::make_unique<Data>()) {}

ISkill::ISkill(std::string id, std::string name, std::string icon, std::string animation, std::string prevUpgradeId,
               std::string nextUpgradeId, int32_t warmup, int32_t cooldown, std::string skillVersion,
               ESkillType skillType, std::vector<Trigger> triggers)
    : ISkill(std::make_unique<Data>(std::move(id), std::move(name), std::move(icon), std::move(animation),
                                    std::move(prevUpgradeId), std::move(nextUpgradeId), std::move(skillVersion), "",
                                    true, warmup, cooldown, skillType, std::move(triggers))) {}

void ISkill::MarkNotAvailable(std::string exceptionMessage) {
  Available = _ownData->Available = false;
  _ownData->ExceptionMessage = std::move(exceptionMessage);
}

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
      Condition(std::move(condition)) {}

}  // namespace Quib::Battle
