/*
 * Moves, scales and rotates its object for a short time when a star message arrives, and asks the
 * missions facade for a reward popup. PlayAnimation saves the current transform as the origin and
 * starts Animate, which samples the curves once a frame. A run that ends, is restarted or is cut
 * off by disabling goes through StopAnimation, which writes the origin back.
 */
#include "source/Features/Characters/Stage/CharacterStatsNewStarFeedback.h"

#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TransformAnimationCurve, void, _x, _y, _rotation, _scaleX, _scaleY);
DESCRIBE(CharacterStatsNewStarFeedback, Engine::Component, _animationTime, _fromOrigin, _transformCurve);

using Morvent::MessageRouter;
using Star = RankUpAnimationGetStarFeedbackMessage;

TransformAnimationSnapshot TransformAnimationCurve::Evaluate(float time) const {
  const auto at = [time](const Engine::Curve& curve) {  // repeats the curve
    // Each curve wraps at its own length, so a short one repeats within a run: with length 0.25,
    // time 0.6 reads the curve at 0.1. Length 0 must skip fmod, which would give NaN.
    const float length = curve.LastTime();
    return curve.At(length > 0 ? std::fmod(time, length) : time);
  };
  return {{at(_x), at(_y)}, {at(_scaleX), at(_scaleY)}, at(_rotation)};
}

void CharacterStatsNewStarFeedback::HandleEnable() {
  MessageRouter::AddListener<Star>(Engine::Bind<&CharacterStatsNewStarFeedback::HandleStar>(this));
}
void CharacterStatsNewStarFeedback::HandleDisable() {
  MessageRouter::RemoveListener<Star>(Engine::Bind<&CharacterStatsNewStarFeedback::HandleStar>(this));
  StopAnimation();
}
void CharacterStatsNewStarFeedback::HandleStar(const Star&) {
  PlayAnimation();
  if (const auto missions = The<MissionsFacade>()) missions->TryShowRewardTierPopup(2);
}

void CharacterStatsNewStarFeedback::PlayAnimation() {
  if (!_rectTransform) _rectTransform = Owner().Find<Engine::UiRect>();
  // Must come before the snapshot. Otherwise a second star in mid-run would save the displaced
  // transform as the origin, and the object would stay displaced.
  StopAnimation();
  _runningAnimation = true;
  _originSnapshot = GetTransformSnapshot();
  _animation = StartRoutine(Animate());
}
void CharacterStatsNewStarFeedback::StopAnimation() {
  // Without a run nothing is written, so an old origin can't overwrite a later position.
  if (!std::exchange(_runningAnimation, false)) return;
  StopRoutine(std::exchange(_animation, {}));
  ApplySnapshot(_originSnapshot);
}

Engine::Routine CharacterStatsNewStarFeedback::Animate() {
  for (float time = 0; time <= _animationTime; time += Engine::Time::Delta()) {
    TransformAnimationSnapshot now = _transformCurve.Evaluate(time);
    if (_fromOrigin) {
      // Offsets add to the origin, but scale multiplies: origin scale 2 and curve value 1.5 give
      // 3.
      now = {_originSnapshot.AnchoredPosition + now.AnchoredPosition,
             {_originSnapshot.Scale.X * now.Scale.X, _originSnapshot.Scale.Y * now.Scale.Y},
             _originSnapshot.Rotation + now.Rotation};
    }
    ApplySnapshot(now);
    co_await Engine::NextFrame();
  }
  StopAnimation();
}

TransformAnimationSnapshot CharacterStatsNewStarFeedback::GetTransformSnapshot() const {
  const Engine::Vector3 scale = Owner().LocalScale();
  return {_rectTransform->AnchoredPosition, {scale.X, scale.Y}, Owner().LocalAngles().Z};
}
void CharacterStatsNewStarFeedback::ApplySnapshot(const TransformAnimationSnapshot& snapshot) {
  _rectTransform->AnchoredPosition = snapshot.AnchoredPosition;
  Owner().SetLocalScale({snapshot.Scale.X, snapshot.Scale.Y, 1});
  Owner().SetLocalAngles({0, 0, snapshot.Rotation});
}

}  // namespace Quib
