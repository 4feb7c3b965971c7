/*
 * Places an arrow beside a tutorial target and turns it towards the target. HandleTargetSet stores
 * the target and starts or stops the animation; HandleLateFrame then works out the position anew
 * while the arrow is shown. MoveToTarget puts the arrow on the target itself, and the shift to the
 * side follows.
 */
#include "source/Features/Tutorial/Stage/TutorialArrowView.h"

#include "engine/animation/Animator.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"

namespace Quib {

DESCRIBE(TutorialArrowView, Engine::Component, _unit);

void TutorialArrowView::HandleCreation() {
  _rect = Owner().Require<Engine::UiRect>();
  _animator = Owner().Find<Engine::Animator>();
  // Kept because MoveToTarget overwrites the anchors for slots in the town; HandleTargetSet puts
  // them back for the next target.
  _defaultMinAnchor = _rect->AnchorMin;
  _defaultMaxAnchor = _rect->AnchorMax;
  _defaultPosition = _rect->AnchoredPosition;
}

void TutorialArrowView::HandleTargetSet(const Engine::Ref<ITutorialMarker>& target,
                                        ETutorialArrowBehaviour relativePosition, Engine::Vector2 offset, float ratio) {
  _rect->AnchorMin = _defaultMinAnchor;
  _rect->AnchorMax = _defaultMaxAnchor;
  _rect->AnchoredPosition = _defaultPosition;
  _target = target;
  _targetSceneObject = target ? target->GetSceneObject() : nullptr;
  _arrowRelativePosition = relativePosition;
  _ratio = ratio;
  const bool isWanted = relativePosition != ETutorialArrowBehaviour::NoArrow && _targetSceneObject;
  _offset = isWanted ? offset : Engine::Vector2();
  isWanted ? Show() : Hide();
}

void TutorialArrowView::Show() {
  _isShowing = true;
  if (_animator) _animator->SetBool("Show", true);
}
void TutorialArrowView::Hide() {
  if (std::exchange(_isShowing, false) && _animator) _animator->SetBool("Show", false);
}

namespace {
// The arrow's rotation on one side of its target, and the direction towards the target.
struct Side {
  float Angle;
  Engine::Vector2 Direction;
};
Side SideOf(ETutorialArrowBehaviour position) {
  // The names say where the arrow stands, so it points the other way: at Bottom it is below the
  // target and points up, at 90 degrees. The diagonal directions are longer than 1, so there the
  // arrow stands farther off, by 1.5 on both axes.
  switch (position) {
    case ETutorialArrowBehaviour::Bottom:
      return {90, {0, 1}};
    case ETutorialArrowBehaviour::Top:
      return {-90, {0, -1}};
    case ETutorialArrowBehaviour::Left:
      return {0, {1, 0}};
    case ETutorialArrowBehaviour::Right:
      return {180, {-1, 0}};
    case ETutorialArrowBehaviour::TopLeft:
      return {-45, {1, -1}};
    case ETutorialArrowBehaviour::TopRight:
      return {-135, {-1, -1}};
    case ETutorialArrowBehaviour::BottomLeft:
      return {45, {1, 1}};
    case ETutorialArrowBehaviour::BottomRight:
      return {135, {-1, 1}};
    case ETutorialArrowBehaviour::NoArrow:
      break;
  }
  return {0, {0, -1}};
}
}  // namespace

bool TutorialArrowView::MoveToTarget() {
  if (_targetSceneObject->Find<Engine::UiRect>()) {
    Owner().SetPosition(_target->GetPosition());
    return true;
  }
  const auto town = HomeScreenCamera::Instance();
  if (!town || !_target.As<HomeScreenSlotTutorialMarker>()) return false;
  // The viewport position becomes the anchor, so with a zero AnchoredPosition the arrow lies on
  // the slot.
  const Engine::Vector3 seen = town->GetCamera()->ToViewport(_target->GetPosition());
  _rect->AnchorMin = _rect->AnchorMax = {seen.X, seen.Y};
  _rect->AnchoredPosition = {};
  return true;
}

void TutorialArrowView::HandleLateFrame() {
  if (!_isShowing || !_target || !_targetSceneObject || !_targetSceneObject->IsActiveInScene()) return;
  static constexpr float distance = 1.5f;
  const Side side = SideOf(_arrowRelativePosition);
  Owner().SetLocalAngles({0, 0, side.Angle});
  if (MoveToTarget()) {
    // At Bottom, with no offset, a unit of 100 and a ratio of 1, the shift is (0, -150). It is
    // added only after MoveToTarget has set the position anew, otherwise it would grow with each
    // frame.
    _rect->AnchoredPosition = _rect->AnchoredPosition + (_offset - side.Direction * distance) * (_unit * _ratio);
  }
}

}  // namespace Quib
