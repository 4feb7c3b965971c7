#pragma once

#include <map>
#include <string>

#include "engine/scene/SceneObject.h"
#include "source/Common/Util/SharedGuard.h"

namespace Quib {

// Loads the characters' voices. All figures of a character share one voice, which is unloaded when the last holder
// releases it.
class VoiceOverLoader : public Engine::Object {
 public:
  Engine::Event<Engine::SceneObject&> OnVoiceOverLoaded;

  SharedGuard LoadVoiceOver(const std::string& characterId);  // null: the catalogue lacks the character

 private:
  struct Voice;
  std::map<std::string, std::weak_ptr<Voice>> _voices;  // by character name
};

// The object below which the voices are kept when scenes change. A newer holder replaces the previous one and destroys
// its voices.
class VoiceOverHolder : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleVoiceOverLoaded(Engine::SceneObject& voice);
  DESCRIBED(VoiceOverHolder)
};

}  // namespace Quib
