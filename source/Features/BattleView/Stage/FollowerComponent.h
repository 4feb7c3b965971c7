#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

struct StageChangeMessage;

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
  void SetSmoothTime(float seconds) { _smoothTime = seconds; }  // of its turns
  void SetDefaultSmoothTime() { _smoothTime = DEFAULT_SMOOTH_TIME; }

  void HandleEnable() override;
  void HandleSceneStart() override;
  void HandleLateFrame() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  static constexpr float DEFAULT_SMOOTH_TIME = 0.05f;  // seconds
  struct Glide {
    char Interpolation = 'l';
    Engine::Vector3 From, To;
    float Duration = 0, Elapsed = 0, PathScale = 1;
    float Progress() const;
  };

  void Follow();
  void AdvanceGlide();
  void CopyRotation(const Engine::SceneObject& target);
  void CopyAll(const Engine::SceneObject& target);
  void HandleStageChange(const StageChangeMessage& message);

  Engine::Ref<HelperComponent> _defaultHelper, _targetHelper;
  bool _updatePosition = true, _updateRotation = true, _updateScale = true;  // what it copies
  bool _disableOnHidden = false;  // it is inactive while it follows a hidden helper
  float _smoothTime = DEFAULT_SMOOTH_TIME;
  Engine::Vector3 _currentRotVel;  // degrees a second
  std::optional<Glide> _glide;
  bool _followerGliding = false;
  bool _glideReset = false;     // it follows again when no glide runs
  bool _delayedChange = false;  // the new helper counts from the next frame on
  int32_t _originalLayer = -1;  // before a mirrored close-up; -1: not in one
  DESCRIBED(FollowerComponent)
};

// Has a follower ease into its helper's turns once it has arrived.
class SmoothComponent : public BaseSceneComponent {
 public:
  void ResetTargetHelper(const Engine::Ref<HelperComponent>& helper);
  void HandleLateFrame() override;
  DESCRIBED(SmoothComponent)
};

// Stands below its parent as another object does below its own.
class LocalPositionFollowerComponent : public Engine::Component {
 public:
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _referenceTransform;
  DESCRIBED(LocalPositionFollowerComponent)
};

}  // namespace Quib
