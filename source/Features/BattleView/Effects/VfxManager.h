#pragma once

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Effects/VfxPool.h"

namespace Quib {

// One lasting effect that plays.
class VfxInstance {
 public:
  VfxInstance() = default;
  explicit VfxInstance(VfxSceneObject& playingVfx) : _playingVfx(playingVfx), _playCount(playingVfx.PlayCount()) {}
  explicit operator bool() const { return bool(_playingVfx); }
  void Stop();  // twice does no harm

 private:
  Engine::Ref<VfxSceneObject> _playingVfx;
  int32_t _playCount = 0;  // another time is somebody else's
};

// Plays effects at the places of the stage: one at each place that the name stands for. An unknown effect or place plays
// nothing.
class VfxManager : public StagePart {
 public:
  using StagePart::StagePart;

  void AddVfxTemplate(const std::string& vfxId, VfxSceneObject& vfxSceneObject);  // a second one of that name ends
  void PlayVfxOneShotAndFollow(const std::string& vfxId, const std::string& helperId);
  void PlayVfxOneShotAndFollow(const std::string& vfxId, const ISceneObject& sceneTarget);  // on his body
  void PlayVfxOneShotAtPosition(const std::string& vfxId, const std::string& helperId);     // it stays there
  void PlayVfxOneShotOnGround(const std::string& vfxId, const ISceneObject& sceneTarget);
  // Empty: unknown. In the default position it is where the fighter has his place, wherever he is now.
  VfxInstance PlayVfxPersistentAtPosition(const std::string& vfxId, const ISceneObject& followSceneObject,
                                          bool useDefaultPosition);
  VfxInstance PlayVfxPersistentAndFollow(const std::string& vfxId, const ISceneObject& followSceneObject);

 private:
  void SetVfxLayer(VfxSceneObject& vfx, const std::string& helperId) const;
  void Recycle(VfxSceneObject& vfx) const;

  VfxPool _vfxPool;
};

}  // namespace Quib
