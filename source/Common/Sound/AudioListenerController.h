#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// Stands on the object of the one audio listener and keeps it where the first of those is that have asked for it.
class AudioListenerController : public Engine::Component {
 public:
  static Engine::Ref<AudioListenerController> Instance();  // the first controller that lives

  void RequestListener(const Engine::Ref<Engine::SceneObject>& host);
  void ReleaseRequest(const Engine::Ref<Engine::SceneObject>& host);

  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  std::vector<Engine::Ref<Engine::SceneObject>> _requests;  // one object may ask several times
  DESCRIBED(AudioListenerController)
};

// Asks for the listener while it is enabled.
class AudioListenerHost : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> Container;  // where the listener shall be; none: here
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Ref<Engine::SceneObject> _host;
  DESCRIBED(AudioListenerHost)
};

}  // namespace Quib
