#pragma once

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Effects/VfxPool.h"

namespace Quib {

// A persistent effect that is playing.
class VfxInstance {
 public:
  VfxInstance() = default;
  explicit VfxInstance(VfxSceneObject& playingVfx) : _playingVfx(playingVfx), _playCount(playingVfx.PlayCount()) {}
  explicit operator bool() const { return bool(_playingVfx); }
  void Stop();  // may be called twice

 private:
  Engine::Ref<VfxSceneObject> _playingVfx;
  int32_t _playCount = 0;  // if the object's count differs, it is playing for another caller now
};

// Plays effects at the places of the stage: one at each place of the given name. An unknown effect or place plays
// nothing.
class VfxManager : public StagePart {
 public:
  using StagePart::StagePart;

  // A known name keeps its effect, and the new one is destroyed.
  void AddVfxTemplate(const std::string& vfxId, VfxSceneObject& vfxSceneObject);
  void PlayVfxOneShotAndFollow(const std::string& vfxId, const std::string& helperId);
  void PlayVfxOneShotAndFollow(const std::string& vfxId, const ISceneObject& sceneTarget);  // on the target's body
  // The effect doesn't move with the place.
  void PlayVfxOneShotAtPosition(const std::string& vfxId, const std::string& helperId);
  void PlayVfxOneShotOnGround(const std::string& vfxId, const ISceneObject& sceneTarget);
  // Returns an empty one if the effect is unknown. With `useDefaultPosition` it plays at the fighter's place in the
  // row, wherever the fighter is now.
  VfxInstance PlayVfxPersistentAtPosition(const std::string& vfxId, const ISceneObject& followSceneObject,
                                          bool useDefaultPosition);
  // Throws if the fighter's body has no place for effects.
  VfxInstance PlayVfxPersistentAndFollow(const std::string& vfxId, const ISceneObject& followSceneObject);

 private:
  void SetVfxLayer(VfxSceneObject& vfx, const std::string& helperId) const;
  void Recycle(VfxSceneObject& vfx) const;

  VfxPool _vfxPool;
};

}  // namespace Quib
