#include "source/Features/Characters/CharacterUtils.h"

#include <algorithm>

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

}  // namespace Quib
