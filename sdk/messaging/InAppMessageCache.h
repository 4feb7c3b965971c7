#pragma once

#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// The messages that the player may get, as the service answered last. The worker writes, the game reads: each call sees
// all of the old or all of the new ones.
class InAppMessageCache : public Engine::Object {
 public:
  using MessageRef = std::shared_ptr<InAppMessage>;

  MessageRef GetById(const std::string& id) const;  // null: none
  std::vector<MessageRef> GetAllCachedMessages() const;
  std::vector<MessageRef> GetByPlacement(const std::string& placementId) const;  // smallest priority first
  void AddToData(const std::vector<MessageRef>& messages);  // these and no others; what is counted of them stays
  void RemoveInAppMessage(const std::string& id);
  void Reset();
};

// The placements that have caps of their own. One that the service no longer names stays.
class PlacementCache : public Engine::Object {
 public:
  std::shared_ptr<Placement> GetById(const std::string& id) const;  // null: none
  void AddToData(const std::vector<std::shared_ptr<Placement>>& placements);
  void Reset();
};

}  // namespace Kestrix::Messaging
