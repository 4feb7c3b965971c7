#pragma once

#include "framework/Components/StateMachineEventDispatcher.h"
#include "source/Features/BattleView/Effects/VfxSceneObject.h"

namespace Quib {

// Plays its particles once.
class OneShotVfxComponent : public Engine::Component, public IVadovVfxComponent {
 public:
  bool IsPersistent() const override { return false; }
  void Play() override;
  void Stop() override;

  void HandleFrame() override;

 private:
  float Lifetime() const;

  float _particleLifetime = 0;  // seconds; 0: as long as the particles' own
  float _timeToDeactivate = 0;
  DESCRIBED(OneShotVfxComponent)
};

// Runs its animator until it is stopped, then plays the animator's state "End".
class PersistentVfxComponent : public Engine::Component,
                               public IVadovVfxComponent,
                               public Morvent::IAnimatorStateExitHandler {
 public:
  bool IsPersistent() const override { return true; }
  void Play() override;
  void Stop() override;

  void OnStateExit(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

 private:
  float _activationDuration = 1, _endDuration = 1;  // seconds
  DESCRIBED(PersistentVfxComponent)
};

}  // namespace Quib
