#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

// Runs an effect on its object. A persistent one continues until it is stopped.
struct IVadovVfxComponent {
  Engine::Event<> VfxFinished;

  virtual ~IVadovVfxComponent() = default;
  virtual bool IsPersistent() const = 0;
  virtual void Play() = 0;
  virtual void Stop() = 0;
};

// A reusable effect. While it is idle, its object is inactive.
class VfxSceneObject : public BaseSceneObject {
 public:
  using OnVfxFinishedCallback = Engine::Callback<void(VfxSceneObject&)>;

  bool IsActive() const { return Owner().IsActive(); }
  // Without an IVadovVfxComponent nothing plays.
  void PlayOneShot(OnVfxFinishedCallback finished);
  void PlayPersistent(OnVfxFinishedCallback finished);  // until Stop
  void Stop();
  int32_t PlayCount() const { return _playCount; }  // counts the uses, to distinguish one from the next

  void HandleSceneStart() override {}  // needs no additional components, unlike other scene objects

 private:
  void HandleFinished();

  OnVfxFinishedCallback _finished;
  int32_t _playCount = 0;
  DESCRIBED(VfxSceneObject)
};

}  // namespace Quib
