#include "source/Features/BattleView/Animation/SkillManager.h"

#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"

namespace Quib {

void SkillManager::RegisterCharacterSkill(const std::string& sceneObjectId,
                                          std::shared_ptr<const SkillInfo> skillInfo) {
  _characterSkills[sceneObjectId].push_back(std::move(skillInfo));
}

std::shared_ptr<const SkillInfo> SkillManager::GetSkillInfo(const std::string& sceneObjectId,
                                                            const std::string& vadovId) const {
  const auto skills = _characterSkills.find(sceneObjectId);
  if (skills == _characterSkills.end() || vadovId.empty()) return nullptr;
  for (const auto name : {&SkillInfo::VadovId, &SkillInfo::VadovName}) {
    for (const auto& skill : skills->second) {
      if ((*skill).*name == vadovId) return skill;
    }
  }
  return nullptr;
}

void SkillManager::PlaySkillAnimation(const std::string& sceneObjectId, const std::string& vadovId) {
  _selectedSkill = GetSkillInfo(sceneObjectId, vadovId);
  if (_selectedSkill) _view.Clips->PlaySceneMaestroAnimation(_selectedSkill->ControlClips);
}

}  // namespace Quib
