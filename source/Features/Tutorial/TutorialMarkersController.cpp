#include "source/Features/Tutorial/TutorialMarkersController.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Tutorial/TutorialGroupsController.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

using Morvent::MessageRouter;

TutorialMarkersController::TutorialMarkersController(const TutorialModelsContent& models,
                                                     TutorialGroupsController& groupsController)
    : _groupsController(groupsController) {
  for (const MarkerConfig& config : models.MarkerConfig) AddMarkerInfo(config.Marker, {.Step = config.TutorialStep});
  for (const FeatureMarkerConfig& config : models.FeatureMarkerConfig) {
    AddMarkerInfo(config.Marker,
                  {.Step = config.TutorialStep, .Substep = config.TutorialStepConfig, .IsFeature = true});
  }
}

// If several steps activate the marker, the earliest one counts.
void TutorialMarkersController::AddMarkerInfo(const std::string& marker, MarkerActivationInfo info) {
  const auto& steps = _groupsController->StepsDictionary();
  if (!steps.contains(info.Step)) return;
  const auto existing = _markerConfig.find(marker);
  if (existing != _markerConfig.end() && steps.at(existing->second.Step)->Key <= steps.at(info.Step)->Key) return;
  _markerConfig[marker] = std::move(info);
}

bool TutorialMarkersController::IsReached(const MarkerActivationInfo& info) const {
  const TutorialGroupsController& now = *_groupsController;
  return now.CurrentGroup->IsAfterStep(now.CurrentStep->TutorialStep, now.CurrentStepConfig, info.Step, info.Substep);
}

bool TutorialMarkersController::UpdateMarkerActivation(const std::string& marker) {
  const TutorialGroupsController& now = *_groupsController;
  const bool isOnRails = now.CurrentGroup && now.CurrentGroup->IsOnRailsGroup && now.CurrentStep;
  const auto found = _markerConfig.find(marker);
  if (!isOnRails || found == _markerConfig.end()) return true;
  MarkerActivationInfo& info = found->second;
  return info.WasActivated = info.WasActivated || IsReached(info);
}

void TutorialMarkersController::UpdateActivationConfigs() {
  if (!_groupsController->CurrentGroup || !_groupsController->CurrentStep) return;
  // Messages are raised after the loop, because a listener may move the tutorial on.
  std::vector<std::pair<std::string, bool>> activated;
  for (auto& [marker, info] : _markerConfig) {
    if (info.WasActivated || !IsReached(info)) continue;
    info.WasActivated = true;
    activated.emplace_back(marker, info.IsFeature);
  }
  for (const auto& [marker, isFeature] : activated) {
    if (isFeature) {
      MessageRouter::RaiseMessage(FeatureMarkerActivatedMessage{marker});
    } else {
      MessageRouter::RaiseMessage(TutorialMarkerActivatedMessage{marker});
    }
  }
}

}  // namespace Quib
