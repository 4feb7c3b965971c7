#pragma once

#include <unordered_set>

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/frequencycapping/FrequencyService.h"
#include "sdk/messaging/InAppMessageCache.h"

namespace Kestrix::Messaging {

// Messages that couldn't be shown. They aren't tried again until the next start.
class FailureInAppInAppMessagesRegistry : public Engine::Object {
 public:
  bool DidMessageTriggerPreviouslyFail(const std::string& messageId) const { return _ids.contains(messageId); }
  void RegisterFailingMessage(const std::string& messageId) {
    if (!messageId.empty()) _ids.insert(messageId);
  }

 private:
  std::unordered_set<std::string> _ids;
};

// The reason why a message is shown or not: "available", "not-started", or "freq-capped" with the units of the caps
// that are used up…
struct InAppMessageStatus {
  std::string Status;
  std::vector<std::string> Values = {};
  bool operator==(const InAppMessageStatus&) const = default;
};

// Selects the message to show now, by its time, its rule, its own caps and those of the placement.
class InAppMessageProvider : public Engine::Object {
 public:
  using PrefetchedIds = std::shared_ptr<const std::unordered_set<std::string>>;

  MessageRef GetById(const std::string& id) const { return _messages.GetById(id); }  // null if unknown
  MessageRef GetByIdIfDidNotFailPreviously(const std::string& id) const;
  MessageRef GetActiveByPlacement(const std::string& placementId) const;  // null if there is none
  bool IsActive(const MessageRef& message, const std::string& placementId = "") const;
  // A message that the game itself shows (TRIGGERED) has to wait until the game has downloaded its data.
  bool IsMessagePrefetched(const InAppMessage& message) const;
  // The caller may still add ids.
  void StorePrefetchedMessagesIds(PrefetchedIds ids) { _prefetchedMessagesIds = std::move(ids); }

  std::vector<InAppMessageStatus> GetSingleInAppMessageStatus(const MessageRef& message,
                                                              const std::string& placementId) const;
  Engine::OrderedMap<std::string, std::vector<InAppMessageStatus>> GetInAppMessagesPlacementStatus(
      const std::string& placementId) const;  // by message

 private:
  bool IsStarted(const InAppMessage& message) const;
  bool IsExpired(const InAppMessage& message) const;
  static bool FulfillsPredicateRule(const InAppMessage& message);
  bool FulfillsPlacementFreqCapping(const std::string& placementId) const;
  InAppMessageStatus Capped(const char* status, FrequencyCapping::IFrequent& item) const;

  InAppMessageCache& _messages = KestrixServiceFactory::GetService<InAppMessageCache>();
  PlacementCache& _placements = KestrixServiceFactory::GetService<PlacementCache>();
  FailureInAppInAppMessagesRegistry& _failures = KestrixServiceFactory::GetService<FailureInAppInAppMessagesRegistry>();
  FrequencyCapping::FrequencyService _frequency{SharedClock()};
  PrefetchedIds _prefetchedMessagesIds;
};

}  // namespace Kestrix::Messaging
