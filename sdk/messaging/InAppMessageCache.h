#pragma once

#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// The messages that the player may get, as the service answered last. Main thread, like all that is counted of them.
class InAppMessageCache : public Engine::Object {
 public:
  MessageRef GetById(const std::string& id) const;  // null: none
  std::vector<MessageRef> GetAllCachedMessages() const;
  std::vector<MessageRef> GetByPlacement(const std::string& placementId) const;  // smallest priority first
  void AddToData(const std::vector<MessageRef>& messages);  // these and no others; what is counted of them stays
  void RemoveInAppMessage(const std::string& id);
  void Reset();

 private:
  void KeepPlacesOfKnown();

  Engine::OrderedMap<std::string, MessageRef> _messages;
  std::unordered_map<std::string, MessageRef> _counted;  // also those that are gone: they may come again
  std::unordered_map<std::string, std::vector<std::string>> _idsByPlacement;  // in the order in which they came there
};

// The placements that have caps of their own. One that the service no longer names stays.
class PlacementCache : public Engine::Object {
 public:
  PlacementRef GetById(const std::string& id) const;  // null: none
  void AddToData(const std::vector<PlacementRef>& placements);
  void Reset() { _placements.clear(); }

 private:
  std::unordered_map<std::string, PlacementRef> _placements;
};

}  // namespace Kestrix::Messaging
