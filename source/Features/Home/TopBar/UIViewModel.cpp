#include "source/Features/Home/TopBar/UIViewModel.h"

#include <algorithm>
#include <cmath>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Home/HomeStates.h"
#include "source/Features/Profile/PlayerProfileBadges.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarMessages.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

DESCRIBE(UIViewModel, ViewModel, PlayerLevel, PlayerName, LevelExperience, LevelPercent, LevelUp, IsMaxLevel,
         NoLoadingScreen, ShouldShowEventHomeIcons, PlayerNameNotification, GotoCityBuilder, OnGameSettingsPressed,
         OnPlayerNamePressed, OnProgressionBarEnd);

using Morvent::UIManager;

// ---- Lifecycle

void UIViewModel::OnSceneStart() {
  ListenToMessages();
  UpdateFromInventory();
}

void UIViewModel::ListenToMessages() {
  using Morvent::MessageRouter;
  MessageRouter::AddListener<PreviewChangedMessage>(Engine::Bind<&UIViewModel::OnPreviewChanged>(this));
  MessageRouter::AddListener<UpdateLevelExperienceMessage>(Engine::Bind<&UIViewModel::OnLevelExperienceChanged>(this));
  MessageRouter::AddListener<OnRequestCharacterLevelUpPopup>(
      Engine::Bind<&UIViewModel::OnCharacterLevelUpRequested>(this));
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind<&UIViewModel::OnLevelUp>(this));
  MessageRouter::AddListener<PlayerNameMessage>(Engine::Bind<&UIViewModel::OnPlayerNameChanged>(this));
  MessageRouter::AddListener<UpdateProfileNotificationMessage>(
      Engine::Bind<&UIViewModel::OnProfileNotificationChanged>(this));
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind<&UIViewModel::UpdateProfileNotification>(this));
}

void UIViewModel::OnShow() {
  ViewModel::OnShow();
  UpdateFromInventory();
}

void UIViewModel::HandleFrame() {
  const bool isLoaded = !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01);
  if (NoLoadingScreen != isLoaded) NoLoadingScreen = isLoaded;
  ShouldShowEventHomeIcons = UIManagerUtils::IsAtUIState(UIStateConstants::HOME);
}

// ---- What it shows

TopBarPreviewFacade& UIViewModel::TopBar() {
  if (!_topBarPreviewFacade) _topBarPreviewFacade = The<TopBarPreviewFacade>();
  return *_topBarPreviewFacade;
}

void UIViewModel::UpdateFromInventory() {
  TopBar().UpdateFromInventory();
  PlayerName = AccountSystem::Instance().Name();
  UpdateLevel();
  IsMaxLevel = PlayerLevel >= TopBar().MaxLevel();
  UpdateProfileNotification();
}

void UIViewModel::UpdateLevel() {
  PlayerLevel = TopBar().PlayerLevel();
  UpdateExperience();
}

void UIViewModel::UpdateExperience() {
  const float experience = TopBar().LevelExperience();
  LevelExperience = experience;
  LevelPercent = experience < 1 ? std::min(int32_t(std::lround(100 * experience)), 99) : 100;
}

void UIViewModel::UpdateProfileNotification() {
  PlayerNameNotification = NotificationLabel(
      NotificationBadgeManager::Instance().GetNotificationValue<PlayerProfileNotificationBadgeNode>());
}

std::vector<std::string> UIViewModel::NotificationLabel(int32_t count) {
  if (count == 0) return {};
  return {count <= 3 ? std::to_string(count) : "3+"};
}

// ---- Changes in the game

void UIViewModel::OnPreviewChanged(const PreviewChangedMessage& message) {
  if (std::ranges::count(message.ItemsList, UIRewardType::XP) > 0) UpdateExperience();
}

void UIViewModel::OnCharacterLevelUpRequested(const OnRequestCharacterLevelUpPopup&) {
  UIManager::Instance().ChangeState(HomeStates::CHARACTER_LEVEL_UP);
}

void UIViewModel::OnLevelUp(const LevelUpMessage&) {
  TopBar().ResetPreviews();
  UpdateFromInventory();
}

void UIViewModel::OnPlayerNameChanged(const PlayerNameMessage&) { PlayerName = AccountSystem::Instance().Name(); }

// ---- Buttons

void UIViewModel::GotoCityBuilder() { The<QuibStateManager>()->RequestStateChange(GameState::Home); }

void UIViewModel::OnGameSettingsPressed() { UIManager::Instance().ChangeState(UIStateConstants::GAME_SETTINGS); }

void UIViewModel::OnPlayerNamePressed() {
  UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE, AccountSystem::Instance().Owner());
}

void UIViewModel::OnProgressionBarEnd() { LevelUp = LevelExperience >= 1.0f; }

}  // namespace Quib
