#pragma once

#include <optional>

#include "source/Common/Util/PendingCalls.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ActionScheduler;
class GIItemDropEntity;
class InboxItem;
class InboxServiceOnline;
struct InboxContainer;

// The player's inbox, for screens. Requests it from the server every few minutes, and raises events when a message is
// read, claimed or expires.
class InboxFacade : public Engine::Object {
 public:
  using Item = std::shared_ptr<InboxItem>;
  using Container = std::shared_ptr<InboxContainer>;
  using Receiver = Engine::Callback<void(const Container&)>;  // null: no list has arrived yet
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Done = Engine::Callback<void()>;

  InboxFacade(Engine::Ref<InboxServiceOnline> inboxService, Engine::Ref<ActionScheduler> actionScheduler);

  Engine::Event<const Container&> OnInboxUpdate;
  Engine::Event<const Item&> OnMessageExpired, OnReadMessage, OnClaimedMessage;
  Engine::Event<const Item&> OnSelectedMessage;  // null: no message is selected any more

  bool IsFeatureAvailable() const;
  // Sends a request. If the last one was sent just before, `received` gets the known messages at once instead.
  void GetMessages(const Receiver& received);
  void ForceUpdate();  // sends a request in a few seconds; called after something that brings messages

  void SelectMessage(const Item& item);
  const Item& GetSelectedMessage() const { return _selectedItem; }
  void ReadMessage(const Item& item, Done read = {});
  void Claim(const Item& item, Engine::Callback<void(const Drops&)> claimed, Done failed);

  int32_t GetUnreadOrClaimableMessagesCount() const;
  bool HasClaimableMessages() const;
  std::vector<Item> GetInboxAllianceInvites() const;

 private:
  const std::vector<Item>& Items() const;
  void CheckInbox() { GetMessages({}); }
  void CheckInboxRegularly();
  void StoreMessages(const Container& container);
  void MarkAsRead(const Item& item);
  void Expire(const Item& item);
  void ExpireOldMessages();
  void AwaitNextExpiration();

  Engine::Ref<InboxServiceOnline> _inboxService;
  Engine::Ref<ActionScheduler> _actionScheduler;
  Container _inboxContainer;
  Item _selectedItem;
  std::optional<double> _lastRequestTime;  // real seconds of the game
  PendingCalls _claims;
  ServerAlarm _nextExpiration;
};

}  // namespace Quib
