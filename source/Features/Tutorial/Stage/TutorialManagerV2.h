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
  static bool StepActive();           // whether a step is being played
  static bool IsAside();              // whether it has stepped aside: the player does as he likes until it comes back
  static void CompleteAllSubsteps();  // ends the current step, whatever it waits for

  // ---- Moving on. These functions do nothing while an earlier call is being processed

  void AdvanceTutorial() { Advance(""); }
  void AdvanceTutorial(const std::string& stepKey) { Advance(stepKey); }  // goes to that step
  void AdvanceStepConfig() { Advance(""); }
  void OverlayRequestAdvance();  // called when the player has tapped the overlay
  void StopTutorial();

  // ---- Marked objects

  bool RegisterMarker(ITutorialMarker& marker, bool overwritesExisting);
  void UnregisterMarker(const ITutorialMarker& marker);
  // True: the tutorial has reached the marker's moment, or the marker has none.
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
  // What a lesson remembers of a player who is elsewhere, until it is told again.
  struct Away {
    bool IsAside = false;  // he does as he likes
    bool WasHome = false;  // since it was told
    Moment Left;           // waits at home for a deed, and has been read there
    Moment Led;            // the lesson has led to its screen
  };

  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleUpdate(const TutorialUpdateMessage& message);
  void HandleFinished(const TutorialFinishedMessage& message);
  void HandleMessage(const Engine::Any& message);

  void CheckTutorial();
  Engine::Routine AwaitMoment();
  Engine::Routine AwaitButtons(Step step, Moment moment, bool givesWay);
  void LeadTo(const Moment& moment, bool isLesson);
  Engine::Routine StepAside();
  Engine::Routine UncoverPopup(Moment moment);
  bool IsCaught() const;
  Engine::Routine LoadGoals();
  Step ChooseStep();
  Moment MomentOf(const Step& step) const;  // null: the step has no further moment
  bool GiveWay(const TutorialStepConfig& moment);
  bool Begin(const Step& step);

  void Show(const TutorialStepConfig& moment);
  void ShowSpeaker(ETutorialCharacterBehaviour speaker);
  void ShowBalloon(const TutorialStepConfig& moment);
  void ShowArrow(const TutorialStepConfig& moment);
  void ChooseGoods(const TutorialStepConfig& moment) const;
  void AwaitEnd(const TutorialStepConfig& moment);
  Engine::Routine AdvanceAfter(float seconds);
  Engine::Routine LeaveDeadEnd(Moment moment);
  void FreeButtons();  // takes back what the last moment has done to them, and its arrow
  void FreeScreen();   // the same, and what lies over the screen: the cover, the speaker and the balloon
  void HideSpeech();

  void Advance(const std::string& stepKey);
  Engine::Routine HideLastMoment();
  void Move(const std::string& stepKey);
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
  // Each new screen or button begins the way to the moment anew (CheckTutorial), also to one that is shown already.
  Engine::RoutineHandle _waitMarkerRegistration;  // this way
  Moment _candidateCfg;                           // waits there for its UI state or its marked objects
  Moment _shown;                                  // null after its end, until the next moment begins
  Engine::RoutineHandle _waitAndAdvanceTutorial;  // waits for its end
  Engine::RoutineHandle _hiding;                  // takes it away, unless the next one follows at once
  Away _away;
  ETutorialCharacterBehaviour _lastCharacterBehaviour = ETutorialCharacterBehaviour::NoCharacter;
  float _ratio = 1;                 // the screen's width in relation to 16:9, at most 1
  bool _updatedGoals = false;       // for the next moment
  bool _advancingTutorial = false;  // between the end of a moment and the choice of the next one
  bool _coversAgain = false;        // the screen was uncovered only for what lay over it
  DESCRIBED(TutorialManagerV2)
};

}  // namespace Quib
