#include "source/Features/Inbox/InboxFacade.h"

#include "framework/Frames/EventProxy.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ActionScheduler.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EInboxMessageStatus;

static const InitializeInventoryFacade::Entry<InboxFacade> _entry(24);

// Seconds
static constexpr double _firstCheckDelay = 5, _forcedCheckDelay = 10;
static constexpr double _minTimeToRefresh = 10, _intervalBetweenCycles = 300;

InboxFacade::InboxFacade(Engine::Ref<InboxServiceOnline> inboxService, Engine::Ref<ActionScheduler> actionScheduler)
    : _inboxService(std::move(inboxService)),
      _actionScheduler(std::move(actionScheduler)),
      _nextExpiration(Engine::Bind<&InboxFacade::ExpireOldMessages>(this)) {
  if (!IsFeatureAvailable()) return;
  _inboxService->InboxUpdateEvent.Add(Engine::Bind<&InboxFacade::StoreMessages>(this));
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_firstCheckDelay), Engine::Bind<&InboxFacade::CheckInbox>(this));
  CheckInboxRegularly();
}

bool InboxFacade::IsFeatureAvailable() const { return _inboxService && _inboxService->IsFeatureAvailable; }

// ---- Requesting the list

// Called again after each list that arrives, which restarts the interval.
void InboxFacade::CheckInboxRegularly() {
  _actionScheduler->ScheduleAction("cyclic_get_inbox_action", "cyclic_get_inbox_action", _intervalBetweenCycles,
                                   Engine::Bind<&InboxFacade::CheckInbox>(this), true, true);
}
void InboxFacade::ForceUpdate() {
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_forcedCheckDelay), Engine::Bind<&InboxFacade::CheckInbox>(this));
}

void InboxFacade::GetMessages(const Receiver& received) {
  if (!IsFeatureAvailable()) return;
  const double now = Engine::Time::UnscaledNow();
  if (_lastRequestTime && now - *_lastRequestTime <= _minTimeToRefresh) return received(_inboxContainer);
  _lastRequestTime = now;
  _inboxService->GetMessages(received, Engine::Bind(this, [this, received] { received(_inboxContainer); }));
}

// A message that the server no longer lists has expired.
void InboxFacade::StoreMessages(const Container& container) {
  const std::vector<Item> before = Items();
  for (const Item& item : before) {
    if (std::ranges::find(container->Items, item) == container->Items.end()) Expire(item);
  }
  _inboxContainer = container;
  CheckInboxRegularly();
  AwaitNextExpiration();
  OnInboxUpdate.Raise(container);
}

// ---- Messages that expire

void InboxFacade::Expire(const Item& item) {
  if (!item->IsOpen()) return;
  item->MessageStatus = Expired;
  OnMessageExpired.Raise(item);
}

void InboxFacade::ExpireOldMessages() {
  const Engine::Ref<GlobalTimeFacade> time = ServiceLookup();
  const int64_t now = time->ServerTime();
  const std::vector<Item> items = Items();
  for (const Item& item : items) {
    if (item->ExpirationTime > 0 && item->ExpirationTime <= now) Expire(item);
  }
  AwaitNextExpiration();
}

void InboxFacade::AwaitNextExpiration() {
  int64_t next = 0;
  for (const Item& item : Items()) {
    const int64_t time = item->ExpirationTime;
    if (item->IsOpen() && time > 0 && (next == 0 || time < next)) next = time;
  }
  next > 0 ? _nextExpiration.Set(next) : _nextExpiration.Clear();
}

// ---- The player's actions

void InboxFacade::SelectMessage(const Item& item) {
  _selectedItem = item;
  OnSelectedMessage.Raise(item);
}

void InboxFacade::MarkAsRead(const Item& item) {
  if (item->MessageStatus != Unread) return;
  item->MessageStatus = Read;
  OnReadMessage.Raise(item);
}
void InboxFacade::ReadMessage(const Item& item, Done read) {
  if (item->MessageStatus != Unread) return;
  const auto confirm = [this, item, read = std::move(read)] {
    MarkAsRead(item);  // again: a list that the server made before this request may have arrived meanwhile
    read();
  };
  _inboxService->ReadMessage(item->Id, Engine::Bind(this, confirm), {});
  MarkAsRead(item);
}

void InboxFacade::Claim(const Item& item, Engine::Callback<void(const Drops&)> claimed, Done failed) {
  const auto mark = _claims.Begin(item->Id);
  if (!mark) return failed();
  const auto completeClaim = [this, mark, item, claimed = std::move(claimed)](const Drops& drops) {
    item->MessageStatus = Claimed;
    claimed(drops);
    OnClaimedMessage.Raise(item);
  };
  // If the response was lost, the server may still have given the rewards: then a new list shows the message as
  // claimed.
  const auto handleFailure = [this, mark, item, completeClaim, promised = item->ClaimableItems,
                              failed = std::move(failed)](const Client::ErrorResponse& error) {
    const Drops gained = The<LostResponses>()->GainsSince(error);
    const auto checkStatus = [item, completeClaim, promised, failed, gained](const Container&) {
      if (item->MessageStatus != Claimed) return failed();
      completeClaim(item->CrateReward() ? gained : promised);
    };
    _lastRequestTime.reset();
    if (error.MayHaveBeenExecuted()) return GetMessages(Engine::Bind(this, checkStatus));
    CheckInbox();
    failed();
  };
  _inboxService->ClaimMessage(item->Id, Engine::Bind(this, completeClaim), Engine::Bind(this, handleFailure));
}

// ---- The messages

const std::vector<InboxFacade::Item>& InboxFacade::Items() const {
  static const std::vector<Item> none;
  return _inboxContainer ? _inboxContainer->Items : none;
}

static bool IsClaimable(const InboxFacade::Item& item) { return !item->ClaimableItems.empty() && item->IsOpen(); }

int32_t InboxFacade::GetUnreadOrClaimableMessagesCount() const {
  return int32_t(std::ranges::count_if(
      Items(), [](const Item& item) { return item->MessageStatus == Unread || IsClaimable(item); }));
}
bool InboxFacade::HasClaimableMessages() const { return std::ranges::any_of(Items(), &IsClaimable); }

std::vector<InboxFacade::Item> InboxFacade::GetInboxAllianceInvites() const {
  std::vector<Item> invites;
  std::ranges::copy_if(Items(), std::back_inserter(invites),
                       [](const Item& item) { return item->AllianceInviteData != nullptr; });
  return invites;
}

}  // namespace Quib
