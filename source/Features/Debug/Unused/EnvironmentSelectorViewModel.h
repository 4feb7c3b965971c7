#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The developers' screen before the game's first scene. In this game it goes on at once with the default environment;
// only its buttons for the tutorial, texts and downloads have an effect.
class EnvironmentSelectorViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> OfflineTutorialText, RecordTutorialText, OnRailsTutorialText, ContextualTutorialText,
      HighSpeedDownloadsText, ShowLocKeysText;
  PropertyBinding<bool> TutorialOptionsEnabled;

  void HandleCreation() override;

  void ToggleLinearTutorialEnabled();
  void ToggleContextualTutorialEnabled();
  void ToggleOfflineTutorial();
  void ToggleTutorialOptions();
  void ToggleHighSpeedDownloads();
  void OnShowLocKeysPressed();

  // Buttons that do nothing in this game.
  void ToggleRecordTutorialRequests() {}
  void ResetProfiles() {}
  void CleanCacheItems() {}
  void DeleteBundles() {}
  void DeleteListFixedCampaignModels() {}
  void DeleteListModels() {}
  void OpenErrorHandlingTool() {}
  void EnvironmentChanged(std::string) {}
  void GoToEnvironment() {}

 private:
  void ShowTutorialTexts();
  DESCRIBED(EnvironmentSelectorViewModel)
};

}  // namespace Quib
