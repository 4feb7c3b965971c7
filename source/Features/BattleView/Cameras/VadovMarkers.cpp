#include "source/Features/BattleView/Cameras/VadovMarkers.h"

namespace Quib {

DESCRIBE(VadovMarker, Engine::Component);
DESCRIBE(VadovSource, VadovMarker);
DESCRIBE(VadovTarget, VadovMarker, RotatingTransform);

Engine::Ref<Engine::Animator> VadovMarker::ActiveAnimator() const {
  return Owner().IsActiveInScene() ? Owner().Find<Engine::Animator>() : nullptr;
}
void VadovMarker::SetShown(bool isShown) {
  if (const auto animator = ActiveAnimator()) animator->SetBool("Show", isShown);
}
void VadovMarker::Translate(Engine::Vector3 to) { Owner().SetPosition(to); }

void VadovMarker::OnStateExit(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) {
  if (stateInfo.IsNamed("Target_Out") || stateInfo.IsNamed("Ping")) Hidden.Raise(*this);
}

void VadovTarget::ChangeCharacterType(bool isInstant, ECharacterType characterType) {
  const auto animator = ActiveAnimator();
  if (!animator) return;
  animator->SetBool("InstantType", isInstant);
  animator->SetInt("CharacterType", int32_t(characterType));
}
void VadovTarget::Ping(ECharacterType characterType) {
  ChangeCharacterType(/*isInstant=*/true, characterType);
  if (const auto animator = ActiveAnimator()) animator->SetTrigger("Ping");
}

void VadovTarget::Translate(Engine::Vector3 to) {
  StopRoutine(_glide);
  VadovMarker::Translate(to);
}
void VadovTarget::Translate(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Curve transition) {
  StopRoutine(_glide);
  _glide = StartRoutine(Glide(from, to, seconds, std::move(transition)));
}

Engine::Routine VadovTarget::Glide(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Curve transition) {
  const Engine::Vector3 start = Owner().Position();
  for (float time = 0, part = 0; part < 1;) {
    time += Engine::Time::Delta();
    part = seconds > 0 ? std::min(time / seconds, 1.f) : 1;
    Owner().SetPosition(Engine::LerpUnclamped(Engine::Lerp(start, from, part), to, transition.At(part)));
    co_await Engine::NextFrame();
  }
}

}  // namespace Quib
