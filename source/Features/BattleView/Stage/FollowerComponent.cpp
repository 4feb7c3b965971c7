#include "source/Features/BattleView/Stage/FollowerComponent.h"

#include <cmath>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(FollowerComponent, BaseSceneComponent, Smooth, FollowParentLayer, _updatePosition, _updateRotation,
         _updateScale, _disableOnHidden);
DESCRIBE(SmoothComponent, BaseSceneComponent);

using Morvent::MessageRouter;

void FollowerComponent::HandleEnable() {
  MessageRouter::AddListener<StageChangeMessage>(Engine::Bind<&FollowerComponent::HandleStageChange>(this));
}
void FollowerComponent::HandleDisable() {
  MessageRouter::RemoveListener<StageChangeMessage>(Engine::Bind<&FollowerComponent::HandleStageChange>(this));
}
void FollowerComponent::HandleSceneStart() {
  if (_targetHelper) _targetHelper->BindObject(*this);
}
void FollowerComponent::HandleDestruction() {
  if (_targetHelper) _targetHelper->UnbindObject(*this);
}

// ---- The target

void FollowerComponent::SetTargetHelper(Engine::Ref<HelperComponent> target) {
  SetDefaultSmoothTime();
  _glideReset = true;
  _glide.reset();
  if (target == _targetHelper) return;
  if (target && _disableOnHidden) Owner().SetActive(target->Type() != EHelper::Hidden);
  if (!target || _targetHelper) {
    _delayedChange = true;
  } else {
    CopyAll(target->GetReferenceTransform());
  }
  if (_targetHelper) _targetHelper->UnbindObject(*this);
  if (target) target->BindObject(*this);
  _targetHelper = std::move(target);
  _currentRotVel = {};
}

void FollowerComponent::ResetToDefault() {
  if (_targetHelper) _targetHelper->UnbindObject(*this);
  _targetHelper = nullptr;
  if (_defaultHelper) SetTargetHelper(_defaultHelper);
}

void FollowerComponent::HandleLateFrame() { Follow(); }
void FollowerComponent::UpdatePosition() {
  if (IsActiveAndEnabled()) Follow();
}

void FollowerComponent::Follow() {
  if (_glide) return AdvanceGlide();
  if (std::exchange(_delayedChange, false) || !_glideReset) return;
  _followerGliding = false;
  if (_targetHelper) CopyAll(_targetHelper->GetReferenceTransform());
}

void FollowerComponent::CopyAll(const Engine::SceneObject& target) {
  if (_updatePosition) Owner().SetPosition(target.Position());
  CopyRotation(target);
  if (_updateScale) Owner().SetLocalScale(target.LocalScale());
}

void FollowerComponent::CopyRotation(const Engine::SceneObject& target) {
  if (!_updateRotation) return;
  if (Smooth) {
    Owner().SetAngles(
        Engine::SmoothDamp(Owner().Angles(), target.Angles(), _currentRotVel, _smoothTime, Engine::Time::Delta()));
  } else {
    Owner().SetRotation(target.Rotation());
  }
}

// ---- Gliding

void FollowerComponent::GlidePosition(const ISceneObject& glideFrom, const ISceneObject& glideTo, float duration,
                                      bool resetPosition, float pathScale, char interpolationType) {
  const int32_t defenders = VadovViewConstants::DefenderSceneLayer();
  const auto placeOf = [&](const ISceneObject& end) {
    if (Owner().Layer != defenders) return end.RenderPosition();
    return end.Layer() == defenders ? end.EngineObject().Position() : end.MirrorPosition();
  };
  SetDefaultSmoothTime();
  _followerGliding = true;
  _glideReset = resetPosition;
  _glide = {interpolationType, placeOf(glideFrom), placeOf(glideTo), duration, 0, pathScale};
  if (duration <= 0) AdvanceGlide();
}

// With 'o' the progress never quite reaches 1, so the object stays at the end of its path until it gets a new target.
float FollowerComponent::Glide::Progress() const {
  if (Duration <= 0) return 1;
  const float share = std::min(Elapsed / Duration, 1.f);
  switch (Interpolation) {
    case 'i':
      return std::pow(4.f, 5 * (share - 1));
    case 'o':
      return 1 - std::pow(4.f, -5 * share);
    default:
      // Includes this frame, so that the object moves in its first one.
      return std::min((Elapsed + Engine::Time::Delta()) / Duration, 1.f);
  }
}

void FollowerComponent::AdvanceGlide() {
  const float progress = _glide->Progress();
  Owner().SetPosition(_glide->From + (_glide->To - _glide->From) * (progress * _glide->PathScale));
  _glide->Elapsed += Engine::Time::Delta();
  if (progress >= 1) _glide.reset();
  if (_targetHelper) CopyRotation(_targetHelper->GetReferenceTransform());
}

// ---- A defender's close-up is mirrored: objects that stay on the defenders' side switch to the attackers' layer

void FollowerComponent::HandleStageChange(const StageChangeMessage& message) {
  if (FollowParentLayer) return;
  ISceneObject& object = SceneObject();
  if (!message.ShouldMirrorImage) {
    const int32_t before = std::exchange(_originalLayer, -1);
    if (before >= 0 && before != object.Layer()) object.SetLayer(before);
  } else if (object.Layer() == VadovViewConstants::DefenderSceneLayer()) {
    _originalLayer = object.Layer();
    object.SetLayer(VadovViewConstants::AttackerSceneLayer());
  }
}

// ---- Related components

void SmoothComponent::ResetTargetHelper(const Engine::Ref<HelperComponent>& helper) {
  const auto follower = Owner().Find<FollowerComponent>();
  if (!follower) return;
  follower->Smooth = false;
  follower->SetTargetHelper(helper);
}

void SmoothComponent::HandleLateFrame() {
  const auto follower = Owner().Find<FollowerComponent>();
  if (!follower) return;
  const auto target = follower->TargetHelper();
  follower->Smooth = target && (target->Owner().Position() - Owner().Position()).Length() < 0.1f;
}

}  // namespace Quib
