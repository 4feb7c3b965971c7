/*
 * Maintains the list of home icons that belong to in-app messages and stores their ids between
 * sessions. The stored ids are read at construction; OnMessageRetrieved uses them to bring icons
 * back, OnItemImpressionRegistered adds or removes one after an impression of its message, and
 * GetItems weeds out those that no longer apply. Icons and messages are matched by the message's
 * id.
 */
#include "source/Features/InAppMessages/ContextualHomeIcons.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "sdk/core/ClockProvider.h"
#include "sdk/frequencycapping/FrequencyService.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;

// ---- One icon

ContextualHomeIcon::ContextualHomeIcon(std::shared_ptr<InAppMessageData> messageData, int64_t serverTime)
    : MessageData(std::move(messageData)) {
  int64_t duration = MessageData->HomeIconDuration;
  // Without a positive duration _endTime stays -1, whatever the message's own end date.
  if (duration < 1) return;
  const int64_t messageLasts = MessageData->EndDateTimestamp - serverTime;
  // An icon of one hour whose message ends in ten minutes lasts ten minutes. A message without an
  // end date has -1 there, so the difference is negative and the full duration holds.
  if (messageLasts > 0) duration = std::min(duration, messageLasts);
  _endTime = serverTime + duration;
}

std::string ContextualHomeIcon::Id() const { return MessageData->Message->Id; }
std::string ContextualHomeIcon::TitleKey() const { return MessageData->HomeIconTitleKey; }
std::string ContextualHomeIcon::ImageUrl() const { return MessageData->HomeIconImageUrl; }

// ---- All icons

static constexpr char PERSISTENT_ITEMS_SEPARATOR = '|';

static std::vector<std::string> StoredIds() {
  return Preferences::GetStringArray(EPersistentDataKey::ViewedContextualOffers, PERSISTENT_ITEMS_SEPARATOR);
}
static bool Contains(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::find(ids, id) != ids.end();
}

ContextualHomeIcons::ContextualHomeIcons(const InAppMessageService& inAppMessageService)
    : _inAppMessageService(inAppMessageService), _time(ServiceLookup()), _lastSessionViewedItems(StoredIds()) {}

ContextualHomeIcons::Icons::const_iterator ContextualHomeIcons::Find(const Message& message) const {
  return std::ranges::find(_triggeredItems, message->Message->Id, [](const auto& icon) { return icon->Id(); });
}

void ContextualHomeIcons::AddNewItem(const Message& message) {
  _triggeredItems.push_back(std::make_shared<ContextualHomeIcon>(message, _time->ServerTime()));
}

// Replaces the stored list with the present icons, so an id without an icon is lost from it.
void ContextualHomeIcons::UpdatePersistentViewedItems() const {
  std::string ids;
  for (const auto& icon : _triggeredItems)
    ids += (ids.empty() ? "" : std::string(1, PERSISTENT_ITEMS_SEPARATOR)) + icon->Id();
  Preferences::SetString(EPersistentDataKey::ViewedContextualOffers, ids);
  Preferences::Save();
}

void ContextualHomeIcons::OnMessageRetrieved(const Message& message) {
  const std::string& id = message->Message->Id;
  // The copy from construction is asked, not the stored list, which may have been rewritten while
  // messages were still arriving.
  if (!Contains(_lastSessionViewedItems, id) || Find(message) != _triggeredItems.end()) return;
  AddNewItem(message);
  // Messages arrive one by one: storing the list after each would lose the icons whose messages haven't arrived yet.
  if (!Contains(StoredIds(), id)) UpdatePersistentViewedItems();
}

static bool IsMessageActive(Kestrix::Messaging::InAppMessage& message, int64_t serverTime) {
  const auto now = Engine::DateTime::FromUnixSeconds(double(serverTime) / 1000);
  return (!message.EndDate || *message.EndDate >= now) && (!message.StartDate || *message.StartDate <= now) &&
         Kestrix::FrequencyCapping::FrequencyService(Kestrix::SharedClock()).CanDisplay(message);
}

void ContextualHomeIcons::OnItemImpressionRegistered(const Message& message) {
  const auto icon = Find(message);
  const bool isThere = icon != _triggeredItems.end();
  // Acts only if icon and message disagree: an icon whose message may no longer be displayed is
  // removed, and a displayable message without an icon gets one.
  if (isThere == IsMessageActive(*message->Message, _time->ServerTime())) return;
  if (isThere) {
    _triggeredItems.erase(icon);
  } else {
    AddNewItem(message);
    UpdatePersistentViewedItems();
  }
  Morvent::MessageRouter::RaiseMessage(UpdateMerchandisingSlotsMessage());
}

bool ContextualHomeIcons::IsActive(const ContextualHomeIcon& icon) const {
  const int64_t end = icon.GetCurrentStateExpirationDate();
  // Less than one second left counts as expired; an end of -1 skips the test.
  if (end > 0 && _time->GetDifferenceInSeconds(end) < 1) return false;
  if (!icon.MessageData->IsContextualOffer()) return true;
  // An offer without a payment counter counts as inactive.
  const auto counter = _inAppMessageService.GetPaymentCounterByMessageId(icon.Id());
  return counter && counter->IsBuyable();
}

const ContextualHomeIcons::Icons& ContextualHomeIcons::GetItems() {
  // Expiry is noticed only when someone asks for the icons. The returned reference is to the live
  // list, which later calls may change.
  if (std::erase_if(_triggeredItems, [this](const auto& icon) { return !IsActive(*icon); }) > 0) {
    UpdatePersistentViewedItems();
  }
  return _triggeredItems;
}

}  // namespace Quib
