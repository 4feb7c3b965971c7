#include "source/Common/Components/RemoteAnimatorParameter.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(RemoteAnimatorParameter, Engine::Component, AnimatorsRemoteControl, TriggerAnimator, BoolAnimator,
         ActiveAndTriggerAnimator, CloseBalloonsAndTexts);

// ---- By a text

Engine::Ref<Engine::Animator> RemoteAnimatorParameter::ReadAnimator(std::istream& text) const {
  size_t index = 0;
  return text >> index && index < AnimatorsRemoteControl.size() ? AnimatorsRemoteControl[index] : nullptr;
}

void RemoteAnimatorParameter::TriggerAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  std::string trigger;
  if (parts >> trigger && animator) animator->SetTrigger(trigger);
}

void RemoteAnimatorParameter::BoolAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  std::string flag, value;
  if (!(parts >> flag >> value) || !animator) return;
  value = Engine::ToLower(value);
  if (value == "true" || value == "false") animator->SetBool(flag, value == "true");
}

void RemoteAnimatorParameter::ActiveAndTriggerAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  if (!animator) return;
  animator->Owner().SetActive(true);
  TriggerAnimator(text);
}

void RemoteAnimatorParameter::CloseBalloonsAndTexts() {
  for (const auto& animator : AnimatorsRemoteControl) {
    if (animator && HasParameter(*animator, "instant_out")) animator->SetTrigger("instant_out");
  }
}

bool RemoteAnimatorParameter::HasParameter(const Engine::Animator& animator, Engine::NameId name) {
  const auto parameters = animator.Parameters();
  return std::ranges::count(parameters, name, &Engine::AnimatorParameter::Id) > 0;
}

}  // namespace Quib
