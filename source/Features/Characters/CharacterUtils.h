#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace Quib {

namespace Battle {
class CharacterData;
struct ISkill;
struct IVadovSkillDataProvider;
}  // namespace Battle

// What a character's combat tags say. Each operation returns the first tag of a kind, or "".
struct CharacterUtils {
  static std::string GetFilteredTag(std::span<const std::string> combatTags, std::string_view tagStart);
  static std::string GetCharacterRegionTag(std::span<const std::string> combatTags);
  static std::string GetCharacterArchetypeTag(std::span<const std::string> combatTags);
  // The skill that describes the character's role, among all that it can ever learn; null: there is none.
  static std::shared_ptr<const Battle::ISkill> FindArchetypeSkill(const Battle::CharacterData& character,
                                                                  Battle::IVadovSkillDataProvider& skills);
};

}  // namespace Quib
