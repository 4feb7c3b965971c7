#include "source/Features/Home/Houses/ZaphEventCharacterLoader.h"

#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreenBoss.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphEventCharacterLoader, Engine::Component);

void ZaphEventCharacterLoader::SpawnEventCharacter(const std::string& characterId,
                                                   const Engine::Callback<void()>& callback) {
  if (characterId == _characterId) return callback();
  DeleteCharacter();
  _characterId = characterId;
  if (characterId.empty()) return callback();
  _characterInstanceHandle = The<CharacterObjectFactoryHomeScreenBoss>()->BuildCharacter(
      characterId, [callback](const auto&) { callback(); }, {&Owner(), {}, {}}, 0);
}

void ZaphEventCharacterLoader::DeleteCharacter() {
  _characterId.clear();
  _characterInstanceHandle = nullptr;
}

}  // namespace Quib
