#pragma once

#include "source/Features/Characters/Figures/CharacterCityBuilderBehavior.h"

namespace Quib {

struct CharacterObjectData {
  std::string ReferenceNameOnlyToMakeThisListMoreAccessible;  // for its authors
  std::string _itemId, _internalName;                         // the character's, in the catalogue
  CharacterBehaviorData _characterBehavior;
  RECORD(CharacterObjectData)
};

// How characters behave, in one list for those who tune them.
class CharacterObjectConfiguration : public Engine::DataAsset {
 public:
  // Null: nobody of that name, in any letter case, or id.
  const CharacterObjectData* GetConfigForCharacterByName(const std::string& characterName) const;
  const CharacterObjectData* GetConfigForCharacterById(const std::string& characterId) const;
  const CharacterObjectData* GetConfigForCharacter(const std::string& characterName,  // the name counts first
                                                   const std::string& characterId) const;
  const std::vector<CharacterObjectData>& GetAllCharacters() const { return _characters; }
  void OrderCharactersList();  // by the names for its authors

 private:
  std::vector<CharacterObjectData> _characters;
  DESCRIBED(CharacterObjectConfiguration)
};

}  // namespace Quib
