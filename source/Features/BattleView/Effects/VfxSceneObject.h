#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

// Runs an effect on its object; one that persists goes on until it is stopped.
struct IVadovVfxComponent {
  Engine::Event<> VfxFinished;

  virtual ~IVadovVfxComponent() = default;
  virtual bool IsPersistent() const = 0;
  virtual void Play() = 0;
  virtual void Stop() = 0;
};

// An effect that can be played again and again. While it is idle its object is inactive.
class VfxSceneObject : public BaseSceneObject {
 public:
  using OnVfxFinishedCallback = Engine::Callback<void(VfxSceneObject&)>;

  bool IsActive() const { return Owner().IsActive(); }
  void PlayOneShot(OnVfxFinishedCallback finished);
  void PlayPersistent(OnVfxFinishedCallback finished);  // until Stop
  void Stop();

  void HandleSceneStart() override {}  // it has all that it needs
  DESCRIBED(VfxSceneObject)
};

}  // namespace Quib
