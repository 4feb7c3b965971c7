#pragma once

#include <unordered_set>

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/frequencycapping/FrequencyService.h"
#include "sdk/messaging/InAppMessageCache.h"

namespace Kestrix::Messaging {

// Messages that could not be shown. They get no second chance until the next start.
class FailureInAppInAppMessagesRegistry : public Engine::Object {
 public:
  bool DidMessageTriggerPreviouslyFail(const std::string& messageId) const { return _ids.contains(messageId); }
  void RegisterFailingMessage(const std::string& messageId) {
    if (!messageId.empty()) _ids.insert(messageId);
  }

 private:
  std::unordered_set<std::string> _ids;
};

// Why a message is shown or not: "available", "not-started", "freq-capped" with the units that are used up…
struct InAppMessageStatus {
  std::string Status;
  std::vector<std::string> Values = {};
  bool operator==(const InAppMessageStatus&) const = default;
};

// Decides which message may be shown now: its time, its caps and those of the place, its rule.
class InAppMessageProvider : public Engine::Object {
 public:
  using PrefetchedIds = std::shared_ptr<const std::unordered_set<std::string>>;

  MessageRef GetById(const std::string& id) const { return _messages.GetById(id); }  // null: none
  MessageRef GetByIdIfDidNotFailPreviously(const std::string& id) const;
  MessageRef GetActiveByPlacement(const std::string& placementId) const;  // the one to show; null: none
  bool IsActive(const MessageRef& message, const std::string& placementId = "") const;
  // A message that the game shows itself (TRIGGERED) waits until the game has fetched what belongs to it.
  bool IsMessagePrefetched(const InAppMessage& message) const;
  void StorePrefetchedMessagesIds(PrefetchedIds ids) { _prefetchedMessagesIds = std::move(ids); }  // it may still grow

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
