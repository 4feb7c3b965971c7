#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class TopBarPreviewFacade;
struct LevelUpMessage;
struct OnRequestCharacterLevelUpPopup;
struct PlayerNameMessage;
struct PreviewChangedMessage;
struct UpdateLevelExperienceMessage;
struct UpdateProfileNotificationMessage;

// The player's name and level in the corner of the home screens, with the profile's notifications.
class UIViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> PlayerLevel;
  PropertyBinding<std::string> PlayerName;
  PropertyBinding<float> LevelExperience;  // 0..1 of the way to the next level
  PropertyBinding<int32_t> LevelPercent;   // 100 only if the player has all the experience for that level
  PropertyBinding<bool> LevelUp, IsMaxLevel, NoLoadingScreen, ShouldShowEventHomeIcons;
  PropertyBinding<std::vector<std::string>> PlayerNameNotification;  // the label on the profile, if any

  void OnSceneStart() override;
  void HandleFrame() override;
  void OnShow() override;

  void GotoCityBuilder();
  void OnGameSettingsPressed();
  void OnPlayerNamePressed();
  void OnProgressionBarEnd();

  static std::vector<std::string> NotificationLabel(int32_t count);

 private:
  TopBarPreviewFacade& TopBar();
  void ListenToMessages();
  void UpdateFromInventory();
  void UpdateLevel();
  void UpdateExperience();
  void UpdateProfileNotification();

  void OnPreviewChanged(const PreviewChangedMessage& message);
  void OnLevelExperienceChanged(const UpdateLevelExperienceMessage&) { UpdateLevel(); }
  void OnCharacterLevelUpRequested(const OnRequestCharacterLevelUpPopup&);
  void OnLevelUp(const LevelUpMessage&);
  void OnPlayerNameChanged(const PlayerNameMessage&);
  void OnProfileNotificationChanged(const UpdateProfileNotificationMessage&) { UpdateProfileNotification(); }

  Engine::Ref<TopBarPreviewFacade> _topBarPreviewFacade;
  DESCRIBED(UIViewModel)
};

}  // namespace Quib
