#include "sdk/messaging/InAppMessageCache.h"

#include <algorithm>

namespace Kestrix::Messaging {

template <class Map>
static typename Map::mapped_type Find(const Map& map, const std::string& id) {
  auto found = map.find(id);
  return found == map.end() ? nullptr : found->second;
}

// ---- Messages

MessageRef InAppMessageCache::GetById(const std::string& id) const { return Find(_messages, id); }

std::vector<MessageRef> InAppMessageCache::GetAllCachedMessages() const {
  std::vector<MessageRef> messages;
  for (const auto& [id, message] : _messages) messages.push_back(message);
  return messages;
}

std::vector<MessageRef> InAppMessageCache::GetByPlacement(const std::string& placementId) const {
  std::vector<MessageRef> messages;
  auto ids = _idsByPlacement.find(placementId);
  if (ids == _idsByPlacement.end()) return messages;
  for (const std::string& id : ids->second) messages.push_back(_messages.at(id));
  std::ranges::stable_sort(messages, {}, &InAppMessage::Priority);
  return messages;
}

void InAppMessageCache::AddToData(const std::vector<MessageRef>& messages) {
  _messages.clear();
  for (const MessageRef& message : messages) {
    if (!_messages.emplace(message->Id, message).second) continue;
    MessageRef& counted = _counted[message->Id];
    if (counted) message->Frequency().Stats.MergeState(counted->Frequency().Stats);
    counted = message;
  }
  KeepPlacesOfKnown();
  for (const auto& [id, message] : _messages) {
    for (const std::string& placement : message->Placements) {
      auto& ids = _idsByPlacement[placement];
      if (!std::ranges::count(ids, id)) ids.push_back(id);
    }
  }
}

void InAppMessageCache::KeepPlacesOfKnown() {
  for (auto& [placement, ids] : _idsByPlacement) {
    std::erase_if(ids, [&](const std::string& id) {
      auto message = GetById(id);
      return !message || !std::ranges::count(message->Placements, placement);
    });
  }
}

void InAppMessageCache::RemoveInAppMessage(const std::string& id) {
  _messages.erase(id);
  KeepPlacesOfKnown();
}

void InAppMessageCache::Reset() {
  _messages.clear();
  _counted.clear();
  _idsByPlacement.clear();
}

// ---- Placements

PlacementRef PlacementCache::GetById(const std::string& id) const { return Find(_placements, id); }

void PlacementCache::AddToData(const std::vector<PlacementRef>& placements) {
  for (const PlacementRef& placement : placements) {
    PlacementRef& cached = _placements[placement->Id];
    if (cached) placement->Frequency().Stats.MergeState(cached->Frequency().Stats);
    cached = placement;
  }
}

}  // namespace Kestrix::Messaging
