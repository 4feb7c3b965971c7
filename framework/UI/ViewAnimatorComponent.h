#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/UI/ViewConfiguration.h"

namespace Engine {
struct Animator;
}

namespace Morvent {

// Plays the animations with which a view is shown, hidden and changed, by the animator on its object.
class ViewAnimatorComponent : public Engine::Component {
 public:
  Engine::Event<ViewAnimatorComponent&> IntroAnimationStarting, OutroAnimationFinished;
  virtual void OnIntroAnimationStarting() { IntroAnimationStarting.Raise(*this); }
  virtual void OnOutroAnimationFinished() { OutroAnimationFinished.Raise(*this); }

  void PlayIntroAnimation(const std::string& fromState, const std::string& toState, bool useUnscaledTime);
  void PlayOutroAnimation(const std::string& fromState, const std::string& toState, bool useUnscaledTime);
  void PlayInternalAnimation(const std::string& fromState, const std::string& toState);
  bool IsPlayingHideAnimation() const { return _isHiding; }

  bool PlayTransition(const std::vector<StateTrigger>& triggers, const std::string& fromState,
                      const std::string& toState);  // false if no trigger matches
  static void GetTriggerListForTransitionNonAlloc(const std::vector<StateTrigger>& list, const std::string& fromState,
                                                  const std::string& toState, std::vector<std::string>& result);
  bool SetAnimatorTriggers(const std::vector<std::string>& triggers);  // false if the animator has none of them
  void AbortIntro();
  void AbortOutro();
  void AbortTransition();

  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  struct PlayAnimationParameters {
    std::string FromState, ToState;
  };
  Engine::Routine DelayIntro(float seconds, bool isUnscaled, PlayAnimationParameters change);
  Engine::Routine DelayOutro(float seconds, bool isUnscaled, PlayAnimationParameters change);
  Engine::Routine WaitForExitState();
  void StartIntro(const PlayAnimationParameters& change);
  void StartOutro(const PlayAnimationParameters& change);
  void EndOutro();
  void Forget(const std::vector<StateTrigger>& triggers);
  bool HasExitState();
  ViewConfiguration& Configuration();
  Engine::Ref<Engine::Animator> Animator();

  Engine::Ref<ViewConfiguration> _configuration;
  Engine::Ref<Engine::Animator> _animator;
  uint32_t _animationCount = 0;  // number of intros and outros started
  bool _isHiding = false;
  Engine::RoutineHandle _introRoutine, _outroRoutine;
  std::optional<PlayAnimationParameters> _introParameters, _transitionParameters;  // wait for the object's activation
  DESCRIBED(ViewAnimatorComponent)
};

}  // namespace Morvent
