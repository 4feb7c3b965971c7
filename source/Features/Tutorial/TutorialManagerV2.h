#pragma once

#include <memory>

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Tutorial/Markers/TutorialMarkerEntry.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"

namespace Quib {

class ButtonClickSoundPlayer;
class TutorialAgents;
class TutorialAgentsManager;
class TutorialArrowView;
class TutorialBalloonView;
class TutorialFacade;
class TutorialRecoveryFacade;
struct TutorialAgentLoadingOperation;
struct TutorialFinishedMessage;
struct TutorialStepEntry;
struct TutorialUpdateMessage;

// Plays the steps of the tutorial on the screen. There is one at a time, in a scene. It waits until the interface is
// where the next moment belongs and all marked objects are there, shows it, and leads on when it has ended.
class TutorialManagerV2 : public ViewModel {
 public:
  PropertyBinding<ETutorialOverlayType> OverlayType;
  PropertyBinding<bool> EnableOverlay;
  PropertyBinding<bool> WaitsForTap;  // anywhere
  PropertyBinding<int32_t> TutorialMeshMaterialIndex, TutorialMeshOrderInLayer;  // of the speaker

  static Engine::Ref<TutorialManagerV2> Instance() { return _instance; }
  static bool StepActive();           // a step is being played
  static void CompleteAllSubsteps();  // of that step, whatever they wait for

  // ---- He goes on. While one call is under way the others do nothing

  void AdvanceTutorial() { Advance(""); }
  void AdvanceTutorial(const std::string& stepKey) { Advance(stepKey); }  // to that step
  void AdvanceStepConfig() { Advance(""); }
  void OverlayRequestAdvance();  // he has tapped the overlay
  void StopTutorial();

  // ---- Marked objects

  bool RegisterMarker(ITutorialMarker& marker, bool overwritesExisting);
  void UnregisterMarker(const ITutorialMarker& marker);
  bool CanActivateMarker(const std::string& marker) const;  // its moment has come, or it needs none

  // ---- What can be seen

  void ForceEnableOverlay();
  void ForceDisableOverlay();
  void ReloadVisualElements(const std::string& stepId, const std::vector<TutorialStepConfig>& configurations);
  std::shared_ptr<TutorialAgentLoadingOperation> PreloadTutorialAgents();  // null: the scene hasn't started

  void HandleCreation() override;
  void OnSceneStart() override;
  void HandleDestruction() override;

 protected:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  Step _currentStepEntry;  // on the screen

 private:
  using Moment = std::shared_ptr<const TutorialStepConfig>;
  enum class Reset : uint8_t { Partial, Full };  // Full: the speaker and his balloon go, too

  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleUpdate(const TutorialUpdateMessage& message);
  void HandleFinished(const TutorialFinishedMessage& message);
  void HandleMessage(const Engine::Any& message);

  void CheckTutorial();
  Engine::Routine AwaitMoment();
  Engine::Routine LoadGoals();
  Step ChooseStep() const;
  Moment MomentOf(const Step& step) const;  // null: it has no more
  bool IsHeldBack(const TutorialStepConfig& moment);
  bool Begin(const Step& step);

  void Show(const TutorialStepConfig& moment);
  void ShowSpeaker(ETutorialCharacterBehaviour speaker);
  void ShowBalloon(const TutorialStepConfig& moment);
  void ShowArrow(const TutorialStepConfig& moment);
  void ChooseGoods(const TutorialStepConfig& moment) const;
  void AwaitEnd(const TutorialStepConfig& moment);
  Engine::Routine AdvanceAfter(float seconds);
  void ResetTutorialEntities(Reset reset);
  void HideSpeech();

  void Advance(std::string stepKey);
  Engine::Routine ClearScreen();
  void Move();
  void MarkerActivationCheck();

  static Engine::Ref<TutorialManagerV2> _instance;

  Engine::Ref<TutorialArrowView> _arrow;
  Engine::Ref<TutorialBalloonView> _balloon;
  Engine::Ref<TutorialAgents> _agents;
  Engine::Ref<ButtonClickSoundPlayer> _backgroundSoundPlayer;  // of taps on the overlay

  Engine::Ref<TutorialFacade> _tutorial;
  Engine::Ref<TutorialRecoveryFacade> _recovery;
  std::shared_ptr<TutorialAgentsManager> _agentsManager;
  TutorialMarkerRegistry _availableMarkers;
  Moment _candidateCfg;  // waits for its place and its marked objects
  Engine::RoutineHandle _waitMarkerRegistration, _waitAndAdvanceTutorial, _clearing;
  Moment _shown;         // until it ends: the next one may be long in coming
  std::string _stepKey;  // of a jump that is under way
  ETutorialCharacterBehaviour _lastCharacterBehaviour = ETutorialCharacterBehaviour::NoCharacter;
  float _ratio = 1;  // of the screen's shape: 1 from 16:9 on
  bool _started = false, _wantsMarkerReset = false, _updatedGoals = false, _advancingTutorial = false;
  DESCRIBED(TutorialManagerV2)
};

}  // namespace Quib
