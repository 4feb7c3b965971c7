#include "source/Features/Characters/SkillIconSetup.h"

#include <algorithm>

#include "engine/assets/Resources.h"

namespace Quib {

DESCRIBE(IconSetupData, void, Name, BgColor);
DESCRIBE(SkillIconSetup, Engine::DataAsset, _defaultSetup, _icons);

Engine::Ref<SkillIconSetup> SkillIconSetup::GetSkillIconSetup(ESkillIconSetupType type) {
  switch (type) {
    case ESkillIconSetupType::HudButtons:
      return Engine::Resources::Load<SkillIconSetup>("vadov/skills/SkillIconSetup");
    case ESkillIconSetupType::Stats:
      return Engine::Resources::Load<SkillIconSetup>("vadov/skills/StatIconSetup");
    default:
      return {};
  }
}

const IconSetupData& SkillIconSetup::GetIconSetup(const std::string& iconName) const {
  const auto found = std::ranges::find(_icons, iconName, &IconSetupData::Name);
  return iconName.empty() || found == _icons.end() ? _defaultSetup : *found;
}

}  // namespace Quib
