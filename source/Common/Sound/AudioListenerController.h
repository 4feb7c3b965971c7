#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// On the object of the game's audio listener. Moves it to the first object that has requested it.
class AudioListenerController : public Engine::Component {
 public:
  static Engine::Ref<AudioListenerController> Instance();  // the first controller that exists

  void RequestListener(const Engine::Ref<Engine::SceneObject>& host);
  void ReleaseRequest(const Engine::Ref<Engine::SceneObject>& host);

  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  std::vector<Engine::Ref<Engine::SceneObject>> _requests;  // an object may be in it several times
  DESCRIBED(AudioListenerController)
};

// Requests the listener while it is enabled.
class AudioListenerHost : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> Container;  // the position for the listener; null: this object
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Ref<Engine::SceneObject> _host;
  DESCRIBED(AudioListenerHost)
};

}  // namespace Quib
