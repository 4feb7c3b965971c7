#pragma once

#include "engine/ui/UiRect.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// The arrow that points at a marked object, and follows it. Its parent fills the screen.
class TutorialArrowView : public Engine::Component {
 public:
  // Without a target or a side the arrow is hidden.
  void HandleTargetSet(const Engine::Ref<ITutorialMarker>& target, ETutorialArrowBehaviour relativePosition,
                       Engine::Vector2 offset, float ratio);
  void Show();
  void Hide();

  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  bool MoveToTarget();  // false: the target's position isn't known

  float _unit = 100;  // how many units of the canvas one unit of an offset is
  Engine::Ref<Engine::UiRect> _rect;
  Engine::Ref<Engine::Animator> _animator;
  Engine::Vector2 _defaultMinAnchor, _defaultMaxAnchor, _defaultPosition;

  Engine::Ref<ITutorialMarker> _target;
  Engine::Ref<Engine::SceneObject> _targetSceneObject;
  ETutorialArrowBehaviour _arrowRelativePosition = ETutorialArrowBehaviour::NoArrow;
  Engine::Vector2 _offset;
  float _ratio = 1;
  bool _isShowing = false;
  DESCRIBED(TutorialArrowView)
};

}  // namespace Quib
