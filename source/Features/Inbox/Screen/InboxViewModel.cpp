#include "source/Features/Inbox/Screen/InboxViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = InboxViewModel;

DESCRIBE(InboxViewModel, InitializableViewModel, Loading, IsEmpty, InboxTitleText, EmptyInboxText, InboxCountText,
         InboxItems, MessageIndexFromDeepLink, ShowCalendarNotificationBadge, ShowIsLookingForAlliance,
         IsLookingForAlliance, LoginCalendarClick, IsLookingForAllianceToggleChanged);

void InboxViewModel::Initialize() {
  _inbox = The<InboxFacade>();
  InboxTitleText = Localized("inbox_title");
  EmptyInboxText = Localized("empty_inbox");
}

void InboxViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* id = data.As<std::string>()) _linkedMessageId = *id;
}

void InboxViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_inbox->IsFeatureAvailable()) return;
  IsEmpty = false;
  Loading = true;
  InboxCountText = "";
  ShowCalendarNotificationBadge = The<LoginCalendarFacade>()->HasCalendarsWithClaimableRewards();
  _inbox->OnReadMessage.Add(Engine::Bind<&Self::OnContainerUpdated>(this));
  _inbox->OnMessageExpired.Add(Engine::Bind<&Self::OnContainerUpdated>(this));
  _inbox->OnInboxUpdate.Add(Engine::Bind<&Self::OnInboxUpdate>(this));
  The<AllianceFacade>()->OnAllianceChanged.Add(Engine::Bind<&Self::OnAllianceChanged>(this));
  _inbox->GetMessages(Engine::Bind<&Self::OnGetInboxMessages>(this));
  SetupIsLookingForAlliance();
}

void InboxViewModel::OnHide() {
  InitializableViewModel::OnHide();
  if (!_inbox->IsFeatureAvailable()) return;
  _inbox->OnReadMessage.Remove(Engine::Bind<&Self::OnContainerUpdated>(this));
  _inbox->OnMessageExpired.Remove(Engine::Bind<&Self::OnContainerUpdated>(this));
  _inbox->OnInboxUpdate.Remove(Engine::Bind<&Self::OnInboxUpdate>(this));
  The<AllianceFacade>()->OnAllianceChanged.Remove(Engine::Bind<&Self::OnAllianceChanged>(this));
  _items.clear();
  InboxItems = RecyclerContext{.Elements = _items};
  _inbox->SelectMessage(nullptr);
  UpdateIsLookingForAlliance();
}

void InboxViewModel::HandleFocus(bool hasFocus) {
  if (!hasFocus) UpdateIsLookingForAlliance();
}

void InboxViewModel::LoginCalendarClick() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::LOGIN_CALENDAR);
}

// ---- The messages

static auto SortKeyOf(const std::shared_ptr<InboxItem>& item) {
  return std::tuple(item->MessageStatus != EInboxMessageStatus::Unread, -int64_t(item->Priority), -item->ArrivalTime);
}

void InboxViewModel::OnGetInboxMessages(const std::shared_ptr<InboxContainer>& container) {
  if (!IsShown()) return;
  Loading = false;
  _items = container ? container->Items : std::vector<Item>();
  IsEmpty = _items.empty();
  std::ranges::stable_sort(_items, {}, SortKeyOf);
  InboxItems = RecyclerContext{.Elements = _items, .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
  UpdateUnreadCountValue();
  if (!_items.empty()) SelectFirst();
}

// If the player opens the screen before the first list has arrived, it is empty until then.
void InboxViewModel::OnInboxUpdate(const std::shared_ptr<InboxContainer>& container) {
  if (IsEmpty) OnGetInboxMessages(container);
}

void InboxViewModel::SelectFirst() {
  const std::string id = std::exchange(_linkedMessageId, "");
  if (id.empty() && _inbox->GetSelectedMessage()) return;  // the list has been refreshed: the player's selection stays
  // Links are written in lower case.
  const auto isLinked = [&id](const Item& item) { return Engine::ToLower(item->Id) == Engine::ToLower(id); };
  const auto found = id.empty() ? _items.begin() : std::ranges::find_if(_items, isLinked);
  MessageIndexFromDeepLink = found == _items.end() ? 0 : int32_t(found - _items.begin());
  if (found != _items.end()) _inbox->SelectMessage(Item(*found));
}

void InboxViewModel::UpdateUnreadCountValue() {
  const auto unread =
      std::ranges::count(_items, EInboxMessageStatus::Unread, [](const Item& item) { return item->MessageStatus; });
  InboxCountText = _items.empty() ? "" : Engine::Format("{0}/{1}", unread, _items.size());
}

// ---- Whether alliances may find the player

void InboxViewModel::SetupIsLookingForAlliance() {
  if (!The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::Alliance)) return;
  const auto profiles = The<PlayerProfileFacade>();
  const auto show = [this, profiles] {
    const auto& own = profiles->PlayerProfileData();
    if (!own) return;
    ShowIsLookingForAlliance = true;
    IsLookingForAlliance = _wasLookingForAlliance = own->IsLookingForAlliance;
  };
  if (profiles->PlayerProfileData()) return show();
  profiles->GetPlayerProfileData(Engine::Bind(this, [show](const auto&) { show(); }));
}

void InboxViewModel::IsLookingForAllianceToggleChanged() { IsLookingForAlliance = !IsLookingForAlliance; }

void InboxViewModel::UpdateIsLookingForAlliance() {
  const bool isLooking = IsLookingForAlliance;
  const bool before = std::exchange(_wasLookingForAlliance, isLooking);
  if (isLooking == before) return;
  const auto store = [](bool value) {
    if (auto& own = The<PlayerProfileFacade>()->PlayerProfileData()) own->IsLookingForAlliance = value;
  };
  const auto confirm = [store](bool isLookingNow) {
    store(isLookingNow);
    AnalyticsManager::TrackLookingForAllianceFlagClick(isLookingNow);
  };
  store(isLooking);  // now, because the player may leave and come back before the response
  // The switch is updated, too: the player may still see it, or see it again.
  const Engine::Callback<void()> updateSwitch = Engine::Bind<&Self::SetupIsLookingForAlliance>(this);
  const auto refuse = [store, before, updateSwitch] {
    store(before);
    updateSwitch();
  };
  The<PlayerProfileFacade>()->SetLookingForAlliance(isLooking, confirm, refuse);
}

}  // namespace Quib
