#include "source/Features/Profile/Card/PlayerTitlesViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Profile/PlayerProfileBadges.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PlayerTitlesViewModel, BaseProfileViewModel, Items, ConfirmEnabled, OnConfirmButtonPressed, OnClosePressed);
DESCRIBE(PlayerTitleItemViewModel, BaseProfileViewModel, IsChecked, Text, Notification, OnItemPressed);

// ---- The list

void PlayerTitlesViewModel::HandleCreation() {
  BaseProfileViewModel::HandleCreation();
  ListenWhileShown<&PlayerTitlesViewModel::OnChangePlayerTitle, &PlayerTitlesViewModel::HandleTitles>(this);
}

void PlayerTitlesViewModel::OnShow() {
  BaseProfileViewModel::OnShow();
  _selectedTitleId = AccountSystem::Instance().TitleId();
  Items = The<PlayerProfileFacade>()->GetPlayerTitles();
  ConfirmEnabled = true;
}

// A link may open this screen before the titles are known.
void PlayerTitlesViewModel::HandleTitles(const TitlesReadyMessage&) {
  if (Items->empty()) Items = The<PlayerProfileFacade>()->GetPlayerTitles();
}

void PlayerTitlesViewModel::OnChangePlayerTitle(const ChangePlayerTitleMessage& message) {
  _selectedTitleId = message.TitleId;
}

void PlayerTitlesViewModel::OnConfirmButtonPressed() {
  if (!ConfirmEnabled) return;
  ConfirmEnabled = false;
  if (_selectedTitleId == AccountSystem::Instance().TitleId()) return Close(true);
  const SharedGuard lock = UIManagerUtils::Lock();
  The<PlayerProfileFacade>()->ChangeTitle(_selectedTitleId, Engine::Bind(this, [this, lock] { Close(true); }),
                                          Engine::Bind(this, [this, lock] { Close(false); }));
}

void PlayerTitlesViewModel::Close(bool reloadsCard) {
  if (!IsShown()) return;
  Morvent::UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE, reloadsCard ? Engine::Any(AccountSystem::Instance().Owner()) : Engine::Any());
}

// ---- A title

void PlayerTitleItemViewModel::HandleCreation() {
  BaseProfileViewModel::HandleCreation();
  ListenWhileShown<&PlayerTitleItemViewModel::OnChangePlayerTitle>(this);
}

void PlayerTitleItemViewModel::SetData(const Engine::Any& title) {
  BaseProfileViewModel::SetData(title);
  const auto* item = title.As<GIPlayerTitle>();
  if (!item) return;
  _titleId = item->Id();
  IsChecked = _titleId == AccountSystem::Instance().TitleId();
  Text = item->Title();
}

void PlayerTitleItemViewModel::OnShow() {
  BaseProfileViewModel::OnShow();
  Notification = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<PlayerTitleItemNotificationBadgeNode>(_titleId));
}

void PlayerTitleItemViewModel::OnItemPressed() {
  Morvent::MessageRouter::RaiseMessage(ChangePlayerTitleMessage{IsChecked ? "" : _titleId});
}
void PlayerTitleItemViewModel::OnChangePlayerTitle(const ChangePlayerTitleMessage& message) {
  IsChecked = _titleId == message.TitleId;
}

}  // namespace Quib
