#include "source/Features/Characters/CharacterUtils.h"

#include <algorithm>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Game/Scenes/QuibConstants.h"

namespace Quib {

std::string CharacterUtils::GetFilteredTag(std::span<const std::string> combatTags, std::string_view tagStart) {
  auto tag = std::ranges::find_if(combatTags, [&](const std::string& tag) { return tag.starts_with(tagStart); });
  return tag == combatTags.end() ? "" : *tag;
}

std::string CharacterUtils::GetCharacterRegionTag(std::span<const std::string> combatTags) {
  return GetFilteredTag(combatTags, "group_region_");
}

std::string CharacterUtils::GetCharacterArchetypeTag(std::span<const std::string> combatTags) {
  return GetFilteredTag(combatTags, "tag_archetype");
}

std::shared_ptr<const Battle::ISkill> CharacterUtils::FindArchetypeSkill(const Battle::CharacterData& character,
                                                                         Battle::IVadovSkillDataProvider& skills) {
  std::vector<std::string> ids;
  character.GetAllUnlockableSkills(ids);
  for (const std::string& id : ids) {
    const auto& skill = skills.GetSkill(id);
    if (skill && skill->Icon.starts_with(QuibConstants::CharacterArchetypeSkillIcon)) return skill;
  }
  return nullptr;
}

std::vector<std::shared_ptr<const Battle::ISkill>> CharacterUtils::VersionsUpTo(
    std::shared_ptr<const Battle::ISkill> skill, Battle::IVadovSkillDataProvider& skills) {
  std::vector<std::shared_ptr<const Battle::ISkill>> versions;
  while (skill && std::ranges::find(versions, skill) == versions.end()) {
    versions.push_back(skill);
    skill = skill->Dependency.empty() ? nullptr : skills.GetSkill(skill->Dependency);
  }
  return versions;
}

}  // namespace Quib
