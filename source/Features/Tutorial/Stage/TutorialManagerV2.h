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

// Plays the tutorial's steps on the screen. A scene contains one such object. It waits until the UI state and all
// marked objects of the next moment are there, shows the moment, and moves on when it has ended.
class TutorialManagerV2 : public ViewModel {
 public:
  PropertyBinding<ETutorialOverlayType> OverlayType;
  PropertyBinding<bool> EnableOverlay;
  PropertyBinding<bool> WaitsForTap;                                             // a tap anywhere moves the tutorial on
  PropertyBinding<int32_t> TutorialMeshMaterialIndex, TutorialMeshOrderInLayer;  // for the speaker's figure

  static Engine::Ref<TutorialManagerV2> Instance() { return _instance; }
  static bool StepActive();  // returns whether there is a current step, even if the tutorial has stepped aside
  // Returns whether the tutorial has stepped aside, so that the player can do anything until it comes back.
  static bool IsAside();
  static void CompleteAllSubsteps();  // ends the current step, whatever it waits for

  // ---- Moving on. The advance functions do nothing while an earlier call is being processed

  void AdvanceTutorial() { Advance(""); }
  void AdvanceTutorial(const std::string& stepKey) { Advance(stepKey); }  // goes to that step
  void AdvanceStepConfig() { Advance(""); }
  void OverlayRequestAdvance();  // called when the player has tapped the overlay
  void StopTutorial();

  // ---- Marked objects

  bool RegisterMarker(ITutorialMarker& marker, bool overwritesExisting);
  void UnregisterMarker(const ITutorialMarker& marker);
  // Returns whether the first tutorial has reached the marker's moment; also true if the marker has none, or if that
  // tutorial isn't being played.
  bool CanActivateMarker(const std::string& marker) const;

  // ---- What the tutorial shows

  void ForceEnableOverlay();
  void ForceDisableOverlay();
  void ReloadVisualElements(const std::string& stepId, const std::vector<TutorialStepConfig>& configurations);
  std::shared_ptr<TutorialAgentLoadingOperation> PreloadTutorialAgents();  // null: the scene hasn't started yet

  void HandleCreation() override;
  void OnSceneStart() override;
  void HandleDestruction() override;

 protected:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  Step _currentStepEntry;  // the step that is being played

 private:
  using Moment = std::shared_ptr<const TutorialStepConfig>;
  // The state of a contextual tutorial while the player is elsewhere. It is reset when a moment begins.
  struct Away {
    bool IsAside = false;       // the player can do anything
    bool WasHome = false;       // since the last moment began
    Moment AwaitsActionAtHome;  // a moment at home that waits for an action, and isn't shown again
    Moment OpenedScreenFor;     // the moment whose screen the tutorial has opened
  };

  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleUpdate(const TutorialUpdateMessage& message);
  void HandleFinished(const TutorialFinishedMessage& message);
  void HandleMessage(const Engine::Any& message);

  void CheckTutorial();
  Engine::Routine AwaitMoment();
  Engine::Routine AwaitButtons(Step step, Moment moment, bool allowsPopups);
  void OpenScreenOf(const Moment& moment, bool isContextual);
  Engine::Routine StepAside();
  Engine::Routine UncoverPopup(Moment moment);
  bool IsPlayerStuck() const;
  Engine::Routine LoadGoals();
  Step ChooseStep();
  Moment MomentOf(const Step& step) const;  // null: the step has no further moment
  bool AllowPopups(const TutorialStepConfig& moment);
  bool Begin(const Step& step);

  void Show(const TutorialStepConfig& moment);
  void ShowSpeaker(ETutorialCharacterBehaviour speaker);
  void ShowBalloon(const TutorialStepConfig& moment);
  void ShowArrow(const TutorialStepConfig& moment);
  void SelectWheelAndRegion(const TutorialStepConfig& moment) const;
  void AwaitEnd(const TutorialStepConfig& moment);
  Engine::Routine AdvanceAfter(float seconds);
  Engine::Routine LeaveDeadEnd(Moment moment);
  void FreeButtons();  // undoes the last moment's changes to buttons, and hides its arrow
  void FreeScreen();   // the same, and also hides the speaker, the balloon and, if it needn't stay, the overlay
  void HideSpeech();

  void Advance(const std::string& stepKey);
  Engine::Routine HideLastMoment();
  void FinishAdvance(const std::string& stepKey);
  void MarkerActivationCheck();

  static Engine::Ref<TutorialManagerV2> _instance;

  Engine::Ref<TutorialArrowView> _arrow;
  Engine::Ref<TutorialBalloonView> _balloon;
  Engine::Ref<TutorialAgents> _agents;
  Engine::Ref<ButtonClickSoundPlayer> _backgroundSoundPlayer;  // plays the sound of taps on the overlay

  Engine::Ref<TutorialFacade> _tutorial;
  Engine::Ref<TutorialRecoveryFacade> _recovery;
  std::shared_ptr<TutorialAgentsManager> _agentsManager;
  TutorialMarkerRegistry _availableMarkers;
  // CheckTutorial restarts AwaitMoment, even if the moment is already shown: for each new screen, for example, or when
  // one of the moment's buttons disappears.
  Engine::RoutineHandle _waitMarkerRegistration;  // AwaitMoment
  Moment _candidateCfg;                           // the moment that AwaitMoment has chosen, until it begins
  Moment _shown;                                  // the current moment; null after its end, until the next one begins
  Engine::RoutineHandle _waitAndAdvanceTutorial;  // waits for the end of the current moment
  Engine::RoutineHandle _hiding;                  // hides the last moment, unless the next one follows at once
  Away _away;
  ETutorialCharacterBehaviour _lastCharacterBehaviour = ETutorialCharacterBehaviour::NoCharacter;
  float _ratio = 1;                 // the screen's width in relation to 16:9, at most 1
  bool _updatedGoals = false;       // for the next moment
  bool _advancingTutorial = false;  // between the end of a moment and the choice of the next one
  bool _coversAgain = false;        // the overlay was removed only until a popup is closed, or a battle left
  DESCRIBED(TutorialManagerV2)
};

}  // namespace Quib
