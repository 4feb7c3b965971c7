#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"

// For developers: lists the steps of the first tutorial, and restarts the game at any of them.
namespace Quib {

class TutorialFacade;
struct TutorialFinishedMessage;

// The button that shows the list and hides it.
class DebugFtueOverlayControllerViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFtueOverlayEnabled, HideButton;
  PropertyBinding<std::string> ToggleOverlayText;

  void OnSceneStart() override;
  void ToggleFtueOverlay();

 private:
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleFinished(const TutorialFinishedMessage&);
  DESCRIBED(DebugFtueOverlayControllerViewModel)
};

// The content of a line in the list: a step, one of its moments, or a marker of that moment.
struct DebugFtueStepContext {
  int32_t StepPos = 0;  // from 1
  Engine::Color BgColor;
  std::shared_ptr<const TutorialStepEntry> Step;
  std::shared_ptr<const TutorialStepConfig> StepConfig;
  std::shared_ptr<const TutorialStepMarkerConfig> Marker;
};

class DebugFtueStepViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> StepPos, StepName;
  PropertyBinding<bool> CanRecoveryFromStep;
  PropertyBinding<Engine::Color> BgColor;

  void SetData(const Engine::Any& data) override;  // a DebugFtueStepContext
  void CopyStepName();
  void PersistStep();  // asks the developer, then restarts the game at this step

 private:
  std::optional<DebugFtueStepContext> _context;
  DESCRIBED(DebugFtueStepViewModel)
};

// The list of steps.
class DebugFtueRecoveryViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void CopyMarkers();  // copies the markers of the current step, one in each line

 private:
  using Rows = std::vector<Engine::Ref<DebugFtueStepViewModel>>;
  void Add(Rows& rows, const Engine::Ref<Engine::SceneObject>& rowTemplate,
           const Engine::Ref<Engine::SceneObject>& container, const DebugFtueStepContext& context);
  void AddMoments(const std::shared_ptr<const TutorialStepEntry>& step);
  Engine::Color ColorOf(size_t index, size_t current) const;

  Engine::Ref<Engine::SceneObject> ItemStepTemplate, ItemSubstepTemplate, ItemMarkerTemplate;
  Engine::Ref<Engine::SceneObject> ItemStepContainer, ItemSubstepContainer, ItemMarkerContainer;
  Engine::Color DoneColor, CurrentColor;
  Engine::Ref<TutorialFacade> _tutorial;
  std::vector<std::shared_ptr<const TutorialStepEntry>> _steps;
  Rows _stepRows, _substepRows, _markerRows;
  std::string _markers;
  DESCRIBED(DebugFtueRecoveryViewModel)
};

}  // namespace Quib
