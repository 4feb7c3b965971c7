#include "source/Features/Home/TopBar/TopSettingsMailViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxNotificationBadgeNode.h"
#include "source/Features/Inbox/InboxStates.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TopSettingsMailViewModel, InitializableViewModel, InboxNotificationMessages, InboxNotificationRewards,
         InboxEnabled, GoToInbox);

using Self = TopSettingsMailViewModel;

void TopSettingsMailViewModel::Initialize() {
  _inboxNode = NotificationBadgeManager::Instance().GetNode<InboxNotificationBadgeNode>();
  if (_inboxNode) _inboxNode->OnChanged.Add(Engine::Bind<&Self::UpdateBadges>(this));
  const auto calendars = The<LoginCalendarFacade>();
  calendars->OnNewCalendarReceived().Add(Engine::Bind<&Self::UpdateBadges>(this));
  calendars->OnCalendarInfoUpdated().Add(Engine::Bind(this, [this](const auto&) { UpdateBadges(); }));
}

void TopSettingsMailViewModel::OnShow() {
  InitializableViewModel::OnShow();
  InboxEnabled = The<InboxFacade>()->IsFeatureAvailable();
  UpdateBadges();
}

void TopSettingsMailViewModel::UpdateBadges() {
  if (!IsShown() || !InboxEnabled) return;
  using Texts = InGameNotificationUtils;
  const int32_t count = _inboxNode ? NotificationBadgeManager::GetNotificationValue(*_inboxNode) : 0;
  Texts::Badge messages, rewards;
  if (The<LoginCalendarFacade>()->HasCalendarsWithClaimableRewards()) {
    rewards = Texts::FormatClaimable(1);
  } else if (count > 0) {
    (The<InboxFacade>()->HasClaimableMessages() ? rewards : messages) = Texts::Format(count);
  }
  InboxNotificationMessages = messages;
  InboxNotificationRewards = rewards;
}

void TopSettingsMailViewModel::GoToInbox() { Morvent::UIManager::Instance().ChangeState(InboxStates::INBOX); }

}  // namespace Quib
