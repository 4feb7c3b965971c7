#include "source/Features/Debug/Unused/EnvironmentSelectorViewModel.h"

#include "engine/assets/Scenes.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"

namespace Quib {

DESCRIBE(EnvironmentSelectorViewModel, ViewModel, OfflineTutorialText, RecordTutorialText, OnRailsTutorialText,
         ContextualTutorialText, HighSpeedDownloadsText, ShowLocKeysText, TutorialOptionsEnabled,
         ToggleLinearTutorialEnabled, ToggleContextualTutorialEnabled, ToggleOfflineTutorial, ToggleTutorialOptions,
         ToggleHighSpeedDownloads, OnShowLocKeysPressed, ToggleRecordTutorialRequests, ResetProfiles, CleanCacheItems,
         DeleteBundles, DeleteListFixedCampaignModels, DeleteListModels, OpenErrorHandlingTool, EnvironmentChanged,
         GoToEnvironment);

void EnvironmentSelectorViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  Engine::Scenes::Load("scene_initialization", Engine::SceneMode::Single);
}

static std::string Switch(const std::string& name, bool isOn) { return name + ": " + (isOn ? "ON" : "OFF"); }

void EnvironmentSelectorViewModel::ShowTutorialTexts() {
  OfflineTutorialText = Switch("OFFLINE", !TutorialRequestManager::DisableOfflineTutorial);
  RecordTutorialText = Switch("RECORD", TutorialRequestManager::RecordRequests());
  OnRailsTutorialText = Switch("FTUE", !TutorialFacade::DisableOnRailsTutorial());
}

void EnvironmentSelectorViewModel::ToggleLinearTutorialEnabled() {
  TutorialFacade::SetDisableOnRailsTutorial(!TutorialFacade::DisableOnRailsTutorial());
  ShowTutorialTexts();
}

void EnvironmentSelectorViewModel::ToggleContextualTutorialEnabled() {
  TutorialFacade::SetDisableContextualTutorials(!TutorialFacade::DisableContextualTutorials());
  ContextualTutorialText = Switch("CONTEXTUALS", !TutorialFacade::DisableContextualTutorials());
}

void EnvironmentSelectorViewModel::ToggleOfflineTutorial() {
  TutorialRequestManager::DisableOfflineTutorial = !TutorialRequestManager::DisableOfflineTutorial;
  OfflineTutorialText = Switch("OFFLINE", !TutorialRequestManager::DisableOfflineTutorial);
}

void EnvironmentSelectorViewModel::ToggleTutorialOptions() { TutorialOptionsEnabled = !TutorialOptionsEnabled.Value(); }

void EnvironmentSelectorViewModel::ToggleHighSpeedDownloads() {
  AssetBundleQueueManager::SetUseHighSpeedDownloads(!AssetBundleQueueManager::UseHighSpeedDownloads());
  const bool isFast = AssetBundleQueueManager::UseHighSpeedDownloads();
  HighSpeedDownloadsText = std::string("Bundle Download: ") + (isFast ? "FAST" : "NORMAL");
}

void EnvironmentSelectorViewModel::OnShowLocKeysPressed() {
  LocalizationService::ShowLocalizationKeysOnly = !LocalizationService::ShowLocalizationKeysOnly;
  ShowLocKeysText = Switch("SHOW LOC KEYS", LocalizationService::ShowLocalizationKeysOnly);
}

}  // namespace Quib
