#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "source/Game/Catalogue/Models/IMerchandising.h"

namespace Quib {

class GlobalTimeFacade;
struct InAppMessageData;
class InAppMessageService;

// An icon on the home screen that opens a message again after the player has seen it. It may be limited in time.
class ContextualHomeIcon : public IMerchandising {
 public:
  const std::shared_ptr<InAppMessageData> MessageData;

  ContextualHomeIcon(std::shared_ptr<InAppMessageData> messageData, int64_t serverTime);
  std::string Id() const override;
  std::string TitleKey() const override;
  std::string DescriptionKey() const override { return ""; }
  std::string ImageUrl() const override;
  bool HasValidSource() const override { return true; }
  int64_t GetCurrentStateExpirationDate() const override { return _endTime; }
  Engine::Any GetRelatedInterstitialData() const override { return MessageData; }

 private:
  int64_t _endTime = -1;  // server time in milliseconds; -1: it stays
};

// The icons of the player's messages. After a restart each one comes back once its message has arrived.
class ContextualHomeIcons : public Engine::Object {
 public:
  using Message = std::shared_ptr<InAppMessageData>;
  using Icons = std::vector<std::shared_ptr<ContextualHomeIcon>>;

  explicit ContextualHomeIcons(const InAppMessageService& inAppMessageService);
  void OnMessageRetrieved(const Message& message);
  void OnItemImpressionRegistered(const Message& message);
  const Icons& GetItems();  // without those that have expired or whose offer is sold out

 private:
  Icons::const_iterator Find(const Message& message) const;
  void AddNewItem(const Message& message);
  bool IsActive(const ContextualHomeIcon& icon) const;
  void UpdatePersistentViewedItems() const;

  const InAppMessageService& _inAppMessageService;
  const Engine::Ref<GlobalTimeFacade> _time;
  std::vector<std::string> _lastSessionViewedItems;  // ids of the messages whose icons the last session has left
  Icons _triggeredItems;
};

}  // namespace Quib
