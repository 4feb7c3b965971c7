#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/Controls.h"
#include "source/Features/Tutorial/StepToAct.h"

namespace Quib {

class QuibSceneManager;
class QuibSoundDispatcher;
class RemoteAnimatorParameter;
class ToggleEnabled;
class TutorialFacade;
class TutorialRecoveryFacade;
struct TutorialStepActivatedMessage;
struct TutorialStepEntry;
struct TutorialUpdateMessage;

// The actions of the intro's clips and buttons: they move the tutorial on, load the home scene behind the curtain, and
// change to it.
class IntroTutorialActions : public Engine::Component {
 public:
  // ---- Called by clips
  void AdvanceStep();  // waits until a step has begun
  void AdvanceConfig();
  void OpeningCurtains();  // from then on the player can't tap anything
  void LoadHomeAssets();
  void CheckConnectivity();
  void CheckNetworkConnectivityAndAdvanceStep();
  void End();

  // ---- Called by buttons
  void OnTapped(Engine::Ref<Engine::Button> button);
  void OnSkipTapped();

  std::shared_ptr<const TutorialStepEntry> GetNextStep() const;  // none: the intro is over

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  void BeginAct();
  void HandleUpdate(const TutorialUpdateMessage&) { FollowStep(); }
  void HandleStep(const TutorialStepActivatedMessage&) { FollowStep(); }
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void FollowStep();
  void ShowSkipButton(bool isShown);
  void StopListening();
  Engine::Routine AdvanceWhenBegun(std::string stepKey);
  Engine::Routine OpenHome();
  Engine::Routine AwaitConnection();

  std::vector<StepToAct> _stepToAct;  // in the order of the intro; the last one loads home
  std::string _battleStepKey;         // the step to which the skip button leads
  float _fadeTime = 1;                // of music and ambience, in seconds
  float _delayToStartSkipButtonAnim = 2;
  Engine::Ref<Engine::Button> _skipButton;
  Engine::Ref<Engine::ClipPlayer> _skipButtonAnim;

  Engine::Ref<Engine::Animator> _anim;
  Engine::Ref<RemoteAnimatorParameter> _remoteAnims;  // animates the balloons and texts
  Engine::Ref<QuibSoundDispatcher> _soundDispatcher;
  Engine::Ref<ToggleEnabled> _backgroundButton;
  Engine::Ref<QuibSceneManager> _sceneManager;
  Engine::Ref<TutorialFacade> _tutorial;
  Engine::Ref<TutorialRecoveryFacade> _recovery;
  float _timer = 0;  // seconds since the intro began
  bool _isSkipButtonToCome = true, _isSkipped = false, _isHomeRequested = false;
  DESCRIBED(IntroTutorialActions)
};

}  // namespace Quib
