#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Quib {

// Rewards that are collected each at a speed of its own.
class UIRandomSpeed : public Engine::Component {
 public:
  float minSpeed = 0.5f, maxSpeed = 1.2f;
  void HandleEnable() override;
  DESCRIBED(UIRandomSpeed)
};

class PlayLegacyAnimationWhenEnabled : public Engine::Component {
 public:
  void HandleEnable() override { StartRoutine(Play()); }

 private:
  Engine::Routine Play();
  DESCRIBED(PlayLegacyAnimationWhenEnabled)
};

// Its object goes off: after some time, at its start, or when an animation says so.
class TimeDeactivation : public Engine::Component {
 public:
  float time = 0.2f;
  void HandleEnable() override;
  void Deactivate() { Owner().SetActive(false); }
  DESCRIBED(TimeDeactivation)
};
class UIDeactivateWhenStart : public Engine::Component {
 public:
  void HandleSceneStart() override { Owner().SetActive(false); }
  DESCRIBED(UIDeactivateWhenStart)
};
class DeactivateEvent : public Engine::Component {
 public:
  void DeactivateObject() { Owner().SetActive(false); }
  DESCRIBED(DeactivateEvent)
};

// Scenes carry it; it has never done anything.
class UITimeActivation : public Engine::Component {
 public:
  float time = 1;
  DESCRIBED(UITimeActivation)
};

// An object for players of some languages, or for all others.
class LocalizedObjectActivation : public Engine::Component {
 public:
  void HandleEnable() override;
  bool SetActive() const { return !_inverse; }  // in those languages

 private:
  std::vector<std::string> _languageToHandleActivation;  // as the device names them: "English"
  bool _inverse = false;
  DESCRIBED(LocalizedObjectActivation)
};

// Shakes the interface's camera; animations of other objects reach the last one that was made.
class UICameraController : public Engine::Component {
 public:
  static inline Engine::Ref<UICameraController> CameraController;
  std::string ShakeParameter;
  void HandleCreation() override { CameraController = this; }
  void Shake();
  DESCRIBED(UICameraController)
};
class UICameraEventDispatcher : public Engine::Component {
 public:
  void ShakeCamera();
  DESCRIBED(UICameraEventDispatcher)
};

}  // namespace Quib
