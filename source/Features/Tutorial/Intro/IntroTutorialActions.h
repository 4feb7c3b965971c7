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

// What the clips and buttons of the intro can do: lead the tutorial on, bring home behind the curtain, and go there.
class IntroTutorialActions : public Engine::Component {
 public:
  // ---- For clips
  void AdvanceStep();  // as soon as it has begun
  void AdvanceConfig();
  void OpeningCurtains();  // from now on nothing else can be tapped
  void LoadHomeAssets();
  void CheckConnectivity();
  void CheckNetworkConnectivityAndAdvanceStep();
  void End();

  // ---- For buttons
  void OnTapped(Engine::Ref<Engine::Button> button);
  void OnSkipTapped();

  std::shared_ptr<const TutorialStepEntry> GetNextStep() const;  // of the intro; none: it is over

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
  Engine::Routine AdvanceOnceBegun(std::string stepKey);
  Engine::Routine OpenHome();
  Engine::Routine AskForConnection();

  std::vector<StepToAct> _stepToAct;  // in their order; in the last one home is loaded
  std::string _battleStepKey;         // to which a skip leads
  float _fadeTime = 1;                // of music and ambience, in seconds
  float _delayToStartSkipButtonAnim = 2;
  Engine::Ref<Engine::Button> _skipButton;
  Engine::Ref<Engine::ClipPlayer> _skipButtonAnim;

  Engine::Ref<Engine::Animator> _anim;
  Engine::Ref<RemoteAnimatorParameter> _remoteAnims;  // of balloons and texts
  Engine::Ref<QuibSoundDispatcher> _soundDispatcher;
  Engine::Ref<ToggleEnabled> _backgroundButton;
  Engine::Ref<QuibSceneManager> _sceneManager;
  Engine::Ref<TutorialFacade> _tutorial;
  Engine::Ref<TutorialRecoveryFacade> _recovery;
  float _timer = 0;  // until the skip button comes
  bool _isSkipButtonOnScreen = false, _isHomeAskedFor = false;
  DESCRIBED(IntroTutorialActions)
};

}  // namespace Quib
