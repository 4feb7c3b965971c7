#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

// Keeps its object where a helper is: nothing on the stage is moved in another way.
class FollowerComponent : public BaseSceneComponent {
 public:
  bool Smooth = false;            // it eases into the helper's turns
  bool FollowParentLayer = true;  // it stays on its side in a mirrored close-up

  Engine::Ref<HelperComponent> GetDefaultHelper() const { return _defaultHelper; }
  void SetDefaultHelper(Engine::Ref<HelperComponent> helper) { _defaultHelper = std::move(helper); }
  Engine::Ref<HelperComponent> TargetHelper() const { return _targetHelper; }
  void SetTargetHelper(Engine::Ref<HelperComponent> target);  // the first one at once, others a frame later
  void ResetToDefault();                                      // at once
  void UpdatePosition();                                      // now, not only in the next frame

  // `resetPosition`: afterwards back to its helper. `interpolationType`: 'i' faster and faster, 'o' slower and slower.
  void GlidePosition(const ISceneObject& glideFrom, const ISceneObject& glideTo, float duration, bool resetPosition,
                     float pathScale, char interpolationType);
  bool FollowerGliding() const { return _followerGliding; }
  void SetSmoothTime(float seconds);
  void SetDefaultSmoothTime();

 private:
  Engine::Ref<HelperComponent> _defaultHelper, _targetHelper;
  bool _followerGliding = false;
  DESCRIBED(FollowerComponent)
};

// Has a follower ease into its helper's turns once it has arrived.
class SmoothComponent : public BaseSceneComponent {
 public:
  void ResetTargetHelper(const Engine::Ref<HelperComponent>& helper);
  DESCRIBED(SmoothComponent)
};

}  // namespace Quib
