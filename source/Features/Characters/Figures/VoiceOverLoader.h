#pragma once

#include <map>
#include <string>

#include "engine/scene/SceneObject.h"
#include "source/Common/Util/Held.h"

namespace Quib {

// The characters' voices. One lives as long as anybody holds it: all figures of a character share it.
class VoiceOverLoader : public Engine::Object {
 public:
  Engine::Event<Engine::SceneObject&> OnVoiceOverLoaded;

  Held LoadVoiceOver(const std::string& characterId);  // null: the catalogue lacks him

 private:
  struct Voice;
  std::map<std::string, std::weak_ptr<Voice>> _voices;  // by the character's name
};

// Gathers the voices below its object, which stays when scenes change. The newest holder replaces the one before, with
// all that it holds.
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
