#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Quib {

namespace Battle {
class CharacterData;
struct ISkill;
struct IVadovSkillDataProvider;
}  // namespace Battle

// Reads a character's battle data.
struct CharacterUtils {
  // The first combat tag of a kind, or "".
  static std::string GetFilteredTag(std::span<const std::string> combatTags, std::string_view tagStart);
  static std::string GetCharacterRegionTag(std::span<const std::string> combatTags);
  static std::string GetCharacterArchetypeTag(std::span<const std::string> combatTags);
  // The skill that describes the character's role, among all that it can ever learn; null: there is none.
  static std::shared_ptr<const Battle::ISkill> FindArchetypeSkill(const Battle::CharacterData& character,
                                                                  Battle::IVadovSkillDataProvider& skills);
  // The skill, the one that it upgrades, and so on. Each comes only once, even if they upgrade each other in a circle.
  static std::vector<std::shared_ptr<const Battle::ISkill>> VersionsUpTo(std::shared_ptr<const Battle::ISkill> skill,
                                                                         Battle::IVadovSkillDataProvider& skills);
};

}  // namespace Quib
