#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class EnvironmentItem;

// The developers' screen before the game's first scene. Here it leads on at once to the default environment; what its
// buttons still move is the tutorial, the texts and the downloads.
class EnvironmentSelectorViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> OfflineTutorialText, RecordTutorialText, OnRailsTutorialText, ContextualTutorialText,
      HighSpeedDownloadsText, ShowLocKeysText;
  PropertyBinding<bool> TutorialOptionsEnabled;
  PropertyBinding<std::string> BuildNumberText, SocialLoginEnabledText, EnvironmentNameOrUrl;
  PropertyBinding<bool> ShouldFakeLowEndDevice;
  std::vector<std::string> EnvsToIgnoreErrors;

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

  Engine::Ref<Engine::RawImage> _camRendering;
  Engine::Ref<EnvironmentItem> Item;
  Engine::Ref<Engine::SceneObject> ItemContainer;
  DESCRIBED(EnvironmentSelectorViewModel)
};

}  // namespace Quib
