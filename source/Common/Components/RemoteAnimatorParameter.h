#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"

namespace Quib {

// Controls several animators by the texts in an animation's events: "2 open", "0 isAngry True".
class RemoteAnimatorParameter : public Engine::Component {
 public:
  std::vector<Engine::Ref<Engine::Animator>> AnimatorsRemoteControl;

  void TriggerAnimator(const std::string& text);
  void BoolAnimator(const std::string& text);
  void ActiveAndTriggerAnimator(const std::string& text);  // activates its object first
  void CloseBalloonsAndTexts();                            // all that can be closed at once
  static bool HasParameter(const Engine::Animator& animator, Engine::NameId name);

 private:
  Engine::Ref<Engine::Animator> ReadAnimator(std::istream& text) const;
  DESCRIBED(RemoteAnimatorParameter)
};

}  // namespace Quib
