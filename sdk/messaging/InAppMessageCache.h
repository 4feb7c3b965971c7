#pragma once

#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// The player's messages from the service's latest response, with their impressions so far. Main thread only.
class InAppMessageCache : public Engine::Object {
 public:
  MessageRef GetById(const std::string& id) const;  // null if unknown
  std::vector<MessageRef> GetAllCachedMessages() const;
  std::vector<MessageRef> GetByPlacement(const std::string& placementId) const;  // lowest priority value first
  void AddToData(const std::vector<MessageRef>& messages);  // replaces all messages, but keeps the counts
  void RemoveInAppMessage(const std::string& id);
  void Reset();

 private:
  void KeepPlacesOfKnown();

  Engine::OrderedMap<std::string, MessageRef> _messages;
  std::unordered_map<std::string, MessageRef> _counted;  // includes removed messages, since they may return
  std::unordered_map<std::string, std::vector<std::string>> _idsByPlacement;  // in the order of arrival
};

// The placements that have their own caps. A placement is kept even if the service no longer lists it.
class PlacementCache : public Engine::Object {
 public:
  PlacementRef GetById(const std::string& id) const;  // null if unknown
  void AddToData(const std::vector<PlacementRef>& placements);
  void Reset() { _placements.clear(); }

 private:
  std::unordered_map<std::string, PlacementRef> _placements;
};

}  // namespace Kestrix::Messaging
