#pragma once

#include <string>

#include "engine/audio/Audio.h"
#include "engine/ui/Controls.h"

namespace Morvent {

// Small components that authors add to objects. Sounds are referred to by the names of their groups.

// Plays the sounds of a button while it can be pressed.
class ButtonSounds : public Engine::Component, public Engine::IEnterHandler, public Engine::IClickHandler {
 public:
  std::string HoverSound, ClickSound;
  void HandleCreation() override;
  void HandleEnter(Engine::PointerEvent& event) override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  bool Playable() const;
  DESCRIBED(ButtonSounds)
};

// Plays sounds for authored events and clip events.
class SoundEventDispatcher : public Engine::Component {
 public:
  virtual void PlaySound2D(const std::string& groupName);
  virtual void PlaySound3D(const std::string& groupName);  // at the object's current position
  virtual void PlaySound3DAttached(const std::string& groupName);
  DESCRIBED(SoundEventDispatcher)
};

// Deactivates its object when the source has been silent for three frames.
class DisableGameObjectAfterPlaying : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::AudioSource> _source;
  int32_t _framesWithoutPlaying = 0;
  DESCRIBED(DisableGameObjectAfterPlaying)
};

// Two helpers for testing limits and cooldowns: one raises an event in every frame in which the element is held, the
// other plays a sound for it.
class DispatchEventOnHold : public Engine::Component, public Engine::IDownHandler, public Engine::IUpHandler {
 public:
  Engine::AuthoredEvent<> Event;
  void HandleDown(Engine::PointerEvent&) override { _isPressed = true; }
  void HandleUp(Engine::PointerEvent&) override { _isPressed = false; }
  void HandleFrame() override;
  void HandleDisable() override { _isPressed = false; }  // the release won't be reported

 private:
  bool _isPressed = false;
  DESCRIBED(DispatchEventOnHold)
};

class SoundCooldownTest : public Engine::Component {
 public:
  std::string GroupName;
  void PlaySound();
  DESCRIBED(SoundCooldownTest)
};

}  // namespace Morvent
