#include "source/Features/BattleView/Animation/SkillManager.h"

#include "engine/core/Error.h"

namespace Quib {

void SkillManager::RegisterCharacterSkill(const std::string&, std::shared_ptr<const SkillInfo>) {
  Engine::NotBuilt("SkillManager::RegisterCharacterSkill");
}
std::shared_ptr<const SkillInfo> SkillManager::GetSkillInfo(const std::string&, const std::string&) const {
  Engine::NotBuilt("SkillManager::GetSkillInfo");
}
void SkillManager::PlaySkillAnimation(const std::string&, const std::string&) {
  Engine::NotBuilt("SkillManager::PlaySkillAnimation");
}

}  // namespace Quib
