#include "source/Features/BattleView/Hud/VadovActionsViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleModes/BattleFacade.h"

namespace Quib {

DESCRIBE(VadovActionsViewModel, ViewModel, ShowSkills, VadovSkills, PassiveSkills);

void VadovActionsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovActionsViewModel::SetSkills, &VadovActionsViewModel::Show, &VadovActionsViewModel::Hide>(this);
}

void VadovActionsViewModel::OnHide() {
  ShowSkills = false;
  VadovSkills = {};  // the battle owns the skills, and is ending
  PassiveSkills = {};
  ViewModel::OnHide();
}

static std::vector<UISkillAndAttackerInfo> WithAttacker(const std::vector<UISkillInfo>& skills,
                                                        const Engine::Ref<Battle::VadovCharacter>& attacker) {
  std::vector<UISkillAndAttackerInfo> list;
  for (const UISkillInfo& skill : skills) list.push_back({skill, attacker});
  return list;
}

void VadovActionsViewModel::SetSkills(const SetAttackerSkills& message) {
  auto skills = WithAttacker(message.VadovSkills, message.Attacker);
  std::ranges::stable_sort(skills, {}, [](const auto& skill) { return skill.Skill.Order; });
  auto passives = WithAttacker(message.PassiveSkills, message.Attacker);
  std::ranges::stable_sort(passives, [](const auto& a, const auto& b) {
    return BattleFacade::CompareSkills(*b.Skill.Skill, *a.Skill.Skill) < 0;
  });
  VadovSkills = std::move(skills);
  PassiveSkills = std::move(passives);
}

}  // namespace Quib
