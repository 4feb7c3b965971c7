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

// What the combat tags of a character say about it: the first tag of a kind, "" for none.
struct CharacterUtils {
  static std::string GetFilteredTag(std::span<const std::string> combatTags, std::string_view tagStart);
  static std::string GetCharacterRegionTag(std::span<const std::string> combatTags);
  static std::string GetCharacterArchetypeTag(std::span<const std::string> combatTags);
  // The skill that tells what a character is good for, of all that he can ever learn; null: none does.
  static std::shared_ptr<const Battle::ISkill> FindArchetypeSkill(const Battle::CharacterData& character,
                                                                  Battle::IVadovSkillDataProvider& skills);
};

}  // namespace Quib
