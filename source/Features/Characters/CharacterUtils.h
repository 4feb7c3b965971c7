#pragma once

#include <span>
#include <string>
#include <string_view>

namespace Quib {

// What the combat tags of a character say about it: the first tag of a kind, "" for none.
struct CharacterUtils {
  static std::string GetFilteredTag(std::span<const std::string> combatTags, std::string_view tagStart);
  static std::string GetCharacterRegionTag(std::span<const std::string> combatTags);
  static std::string GetCharacterArchetypeTag(std::span<const std::string> combatTags);
};

}  // namespace Quib
