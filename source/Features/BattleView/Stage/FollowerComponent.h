#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

struct StageChangeMessage;

// Keeps its object at the position of a helper. Fighters, props and effects are moved this way.
class FollowerComponent : public BaseSceneComponent {
 public:
  bool Smooth = false;            // turns with the helper gradually
  bool FollowParentLayer = true;  // false: it stays on its own side in a mirrored close-up

  Engine::Ref<HelperComponent> GetDefaultHelper() const { return _defaultHelper; }
  void SetDefaultHelper(Engine::Ref<HelperComponent> helper) { _defaultHelper = std::move(helper); }
  Engine::Ref<HelperComponent> TargetHelper() const { return _targetHelper; }
  // Follows a first target at once, a later one from the next frame on.
  void SetTargetHelper(Engine::Ref<HelperComponent> target);
  void ResetToDefault();  // at once
  void UpdatePosition();  // follows now, without waiting for the next frame

  // With `resetPosition` it returns to its helper afterwards. `interpolationType`: 'i' accelerates, 'o' slows down, 'l'
  // is linear.
  void GlidePosition(const ISceneObject& glideFrom, const ISceneObject& glideTo, float duration, bool resetPosition,
                     float pathScale, char interpolationType);
  bool FollowerGliding() const { return _followerGliding; }
  void SetSmoothTime(float seconds) { _smoothTime = seconds; }  // about how long it takes to reach the helper's angles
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
  bool _updatePosition = true, _updateRotation = true, _updateScale = true;  // what it copies from the helper
  bool _disableOnHidden = false;  // deactivates its object while the helper is the hidden one
  float _smoothTime = DEFAULT_SMOOTH_TIME;
  Engine::Vector3 _currentRotVel;  // degrees a second
  std::optional<Glide> _glide;
  bool _followerGliding = false;
  bool _glideReset = false;     // it follows its helper again after a glide
  bool _delayedChange = false;  // follows the new helper from the next frame on
  int32_t _originalLayer = -1;  // the layer before a mirrored close-up; -1: not in one
  DESCRIBED(FollowerComponent)
};

// Lets a follower turn gradually once it has arrived at its helper.
class SmoothComponent : public BaseSceneComponent {
 public:
  void ResetTargetHelper(const Engine::Ref<HelperComponent>& helper);
  void HandleLateFrame() override;
  DESCRIBED(SmoothComponent)
};

}  // namespace Quib
