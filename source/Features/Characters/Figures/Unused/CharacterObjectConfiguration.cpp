#include "source/Features/Characters/Figures/Unused/CharacterObjectConfiguration.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Common/Util/TextOrder.h"

namespace Quib {

DESCRIBE(CharacterObjectData, void, ReferenceNameOnlyToMakeThisListMoreAccessible, _itemId, _internalName,
         _characterBehavior);
DESCRIBE(CharacterObjectConfiguration, Engine::DataAsset, _characters);

template <class F>
static const CharacterObjectData* Find(const std::vector<CharacterObjectData>& characters, F fits) {
  const auto found = std::ranges::find_if(characters, fits);
  return found == characters.end() ? nullptr : &*found;
}

const CharacterObjectData* CharacterObjectConfiguration::GetConfigForCharacterByName(
    const std::string& characterName) const {
  return Find(_characters, [&](const CharacterObjectData& data) {
    return !characterName.empty() && Engine::CompareText(data._internalName, characterName, true) == 0;
  });
}
const CharacterObjectData* CharacterObjectConfiguration::GetConfigForCharacterById(
    const std::string& characterId) const {
  return Find(_characters,
              [&](const CharacterObjectData& data) { return !characterId.empty() && data._itemId == characterId; });
}
const CharacterObjectData* CharacterObjectConfiguration::GetConfigForCharacter(const std::string& characterName,
                                                                               const std::string& characterId) const {
  const auto* named = GetConfigForCharacterByName(characterName);
  return named ? named : GetConfigForCharacterById(characterId);
}

void CharacterObjectConfiguration::OrderCharactersList() {
  std::ranges::stable_sort(_characters, {}, [](const CharacterObjectData& data) {
    return TextOrder::KeyOf(data.ReferenceNameOnlyToMakeThisListMoreAccessible);
  });
}

}  // namespace Quib
