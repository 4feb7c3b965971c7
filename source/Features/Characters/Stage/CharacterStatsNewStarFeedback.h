#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

struct RankUpAnimationGetStarFeedbackMessage;

// The position, size and rotation of a part of the interface.
struct TransformAnimationSnapshot {
  Engine::Vector2 AnchoredPosition;
  Engine::Vector2 Scale{1, 1};
  float Rotation = 0;  // degrees
  bool operator==(const TransformAnimationSnapshot&) const = default;
};

struct TransformAnimationCurve {
  Engine::Curve _x = Engine::Curve::Linear(0, 0, 1, 0), _y = Engine::Curve::Linear(0, 0, 1, 0),
                _rotation = Engine::Curve::Linear(0, 0, 1, 0);
  Engine::Curve _scaleX = Engine::Curve::Linear(0, 1, 1, 1), _scaleY = Engine::Curve::Linear(0, 1, 1, 1);

  TransformAnimationSnapshot Evaluate(float time) const;
  RECORD(TransformAnimationCurve)
};

// Shakes its object when a new star hits it, and puts it back.
class CharacterStatsNewStarFeedback : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void PlayAnimation();
  void StopAnimation();

 private:
  void HandleStar(const RankUpAnimationGetStarFeedbackMessage&);
  Engine::Routine Animate();
  TransformAnimationSnapshot GetTransformSnapshot() const;
  void ApplySnapshot(const TransformAnimationSnapshot& snapshot);

  float _animationTime = 1;
  bool _fromOrigin = true;  // the curves are offsets from the original place
  TransformAnimationCurve _transformCurve;
  TransformAnimationSnapshot _originSnapshot;
  Engine::Ref<Engine::UiRect> _rectTransform;
  Engine::RoutineHandle _animation;
  bool _runningAnimation = false;
  DESCRIBED(CharacterStatsNewStarFeedback)
};

}  // namespace Quib
