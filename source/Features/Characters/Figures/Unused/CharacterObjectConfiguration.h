#pragma once

#include "source/Features/Characters/CharacterCityBuilderBehavior.h"

namespace Quib {

struct CharacterObjectData {
  std::string ReferenceNameOnlyToMakeThisListMoreAccessible;  // only helps its authors
  std::string _itemId, _internalName;                         // of the catalogue's character
  CharacterBehaviorData _characterBehavior;
  RECORD(CharacterObjectData)
};

// The behaviour of all characters in one list, for designers.
class CharacterObjectConfiguration : public Engine::DataAsset {
 public:
  // Null: there is no such character. Letter case doesn't matter in names.
  const CharacterObjectData* GetConfigForCharacterByName(const std::string& characterName) const;
  const CharacterObjectData* GetConfigForCharacterById(const std::string& characterId) const;
  // The name is tried first.
  const CharacterObjectData* GetConfigForCharacter(const std::string& characterName,
                                                   const std::string& characterId) const;
  const std::vector<CharacterObjectData>& GetAllCharacters() const { return _characters; }
  void OrderCharactersList();  // by ReferenceNameOnlyToMakeThisListMoreAccessible

 private:
  std::vector<CharacterObjectData> _characters;
  DESCRIBED(CharacterObjectConfiguration)
};

}  // namespace Quib
