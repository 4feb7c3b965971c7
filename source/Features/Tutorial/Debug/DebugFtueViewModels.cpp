#include "source/Features/Tutorial/Debug/DebugFtueViewModels.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Controller = DebugFtueOverlayControllerViewModel;

DESCRIBE(DebugFtueOverlayControllerViewModel, ViewModel, IsFtueOverlayEnabled, HideButton, ToggleOverlayText,
         ToggleFtueOverlay);
DESCRIBE(DebugFtueStepViewModel, ViewModel, StepPos, StepName, CanRecoveryFromStep, BgColor, CopyStepName, PersistStep);
DESCRIBE(DebugFtueRecoveryViewModel, ViewModel, ItemStepTemplate, ItemSubstepTemplate, ItemMarkerTemplate,
         ItemStepContainer, ItemSubstepContainer, ItemMarkerContainer, DoneColor, CurrentColor, CopyMarkers);

// ---- The button

void DebugFtueOverlayControllerViewModel::OnSceneStart() {
  ToggleOverlayText = "SHOW";
  IsFtueOverlayEnabled = HideButton = false;
  MessageRouter::AddListener<TutorialFinishedMessage>(Engine::Bind<&Controller::HandleFinished>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Controller::HandleState>(this));
}
void DebugFtueOverlayControllerViewModel::HandleFinished(const TutorialFinishedMessage&) {
  MessageRouter::RemoveListener<TutorialFinishedMessage>(Engine::Bind<&Controller::HandleFinished>(this));
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Controller::HandleState>(this));
}

void DebugFtueOverlayControllerViewModel::HandleState(const std::string& previous, const std::string& next, int32_t,
                                                      const Engine::Any&) {
  if (next == UIStateConstants::LOADING_01) {
    HideButton = true;
    IsFtueOverlayEnabled = false;
  } else if (previous == UIStateConstants::LOADING_01) {
    HideButton = false;
  }
}

void DebugFtueOverlayControllerViewModel::ToggleFtueOverlay() {
  IsFtueOverlayEnabled = !IsFtueOverlayEnabled;
  ToggleOverlayText = IsFtueOverlayEnabled ? "HIDE" : "SHOW";
}

// ---- A line

void DebugFtueStepViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<DebugFtueStepContext>();
  if (!context) return;
  _context = *context;
  BgColor = context->BgColor;
  StepPos = context->Step ? StringUtils::TryFormat("{0}) ", context->StepPos) : "";
  CanRecoveryFromStep = context->Step && context->Step->StepData.CanResumeTutorial;
  if (context->Step) {
    StepName = context->Step->TutorialStep;
  } else if (context->StepConfig) {
    StepName = StringUtils::TryFormat("Config #{0}", context->StepPos - 1);
  } else if (context->Marker) {
    StepName = context->Marker->Marker;
  }
}

void DebugFtueStepViewModel::CopyStepName() {
  if (!_context) return;
  if (_context->Step) return Engine::CopyToClipboard(_context->Step->TutorialStep);
  const auto current = The<TutorialFacade>()->CurrentStepEntry();
  if (!_context->StepConfig || !current) return;
  Engine::CopyToClipboard(StringUtils::TryFormat("{0} - Config #{1}", current->TutorialStep, _context->StepPos - 1));
}

void DebugFtueStepViewModel::PersistStep() {
  if (!_context || !_context->Step) return;
  const auto restart = [step = _context->Step] {
    TutorialRecoveryFacade::PersistOnRailsRecoveryStepKey(step->Key);
    The<QuibSceneManager>()->ResetGame();
  };
  ActionDialogHelper::ShowDialog(restart, EActionDialogueType::ConfirmOrCancel, "Resume Tutorial",
                                 "Restart and go to step '" + _context->Step->TutorialStep + "'?", true, 1);
  if (const auto controller = Owner().FindAbove<DebugFtueOverlayControllerViewModel>()) controller->ToggleFtueOverlay();
}

// ---- The list

void DebugFtueRecoveryViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _tutorial = The<TutorialFacade>();
  if (_tutorial) _steps = _tutorial->GetOnRailsSequentialSteps();
}

Engine::Color DebugFtueRecoveryViewModel::ColorOf(size_t index, size_t current) const {
  return index == current ? CurrentColor : index < current ? DoneColor : Engine::Color{0, 0, 0, 0};
}

void DebugFtueRecoveryViewModel::HandleEnable() {
  const auto place = _tutorial ? std::ranges::find(_steps, _tutorial->CurrentStepEntry()) : _steps.end();
  const auto current = size_t(place - _steps.begin());
  for (size_t i = 0; i < _steps.size(); ++i) {
    Add(_stepRows, ItemStepTemplate, ItemStepContainer,
        {.StepPos = int32_t(i) + 1, .BgColor = ColorOf(i, current), .Step = _steps[i]});
  }
  if (place != _steps.end()) AddMoments(*place);
}

void DebugFtueRecoveryViewModel::AddMoments(const std::shared_ptr<const TutorialStepEntry>& step) {
  const auto& moments = step->StepData.Configurations;
  for (size_t i = 0; i < moments.size(); ++i) {
    Add(_substepRows, ItemSubstepTemplate, ItemSubstepContainer,
        {.StepPos = int32_t(i) + 1,
         .BgColor = ColorOf(i, size_t(_tutorial->CurrentStepConfig())),
         .StepConfig = std::shared_ptr<const TutorialStepConfig>(step, &moments[i])});
    for (size_t k = 0; k < moments[i].Markers.size(); ++k) {
      const TutorialStepMarkerConfig& marker = moments[i].Markers[k];
      Add(_markerRows, ItemMarkerTemplate, ItemMarkerContainer,
          {.StepPos = int32_t(k) + 1,
           .BgColor = {0, 0, 0, 0},
           .Marker = std::shared_ptr<const TutorialStepMarkerConfig>(step, &marker)});
      _markers += marker.Marker + "\n";
    }
  }
}

// Lines that were hidden when the list was last cleared are used again.
void DebugFtueRecoveryViewModel::Add(Rows& rows, const Engine::Ref<Engine::SceneObject>& rowTemplate,
                                     const Engine::Ref<Engine::SceneObject>& container,
                                     const DebugFtueStepContext& context) {
  auto row = std::ranges::find_if(rows, [](const auto& one) { return !one->Owner().IsActive(); });
  if (row == rows.end()) {
    rows.push_back(Engine::Copy(rowTemplate, container).Find<DebugFtueStepViewModel>());
    row = rows.end() - 1;
  }
  (*row)->SetData(context);
  (*row)->Owner().SetActive(true);
  (*row)->Owner().SetSiblingIndex(int32_t(container->Children().size()));
}

void DebugFtueRecoveryViewModel::HandleDisable() {
  for (const Rows* rows : {&_stepRows, &_substepRows, &_markerRows}) {
    for (const auto& row : *rows) {
      if (row) row->Owner().SetActive(false);
    }
  }
  _markers.clear();
}

void DebugFtueRecoveryViewModel::CopyMarkers() { Engine::CopyToClipboard(_markers); }

}  // namespace Quib
