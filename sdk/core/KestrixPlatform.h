#pragma once

#include "engine/scene/Component.h"

namespace Kestrix {

// The SDK's object in the scenes, which is kept across scene changes. It passes frame and application events to the
// service behaviours.
struct KestrixPlatform : Engine::Component {
  static KestrixPlatform& Instance();  // creates one if necessary

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleFocus(bool hasFocus) override;
  void HandlePause(bool isPaused) override;
  void HandleQuit() override;
  void ReceiveMessage(const std::string&) {}  // texts that the device sends to the object by name

 private:
  static inline Engine::Ref<KestrixPlatform> _instance;
  DESCRIBED(KestrixPlatform)
};

}  // namespace Kestrix
