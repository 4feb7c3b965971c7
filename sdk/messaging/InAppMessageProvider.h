#pragma once

#include <unordered_set>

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
  using MessageRef = InAppMessageCache::MessageRef;

  MessageRef GetById(const std::string& id) const;  // null: none
  MessageRef GetByIdIfDidNotFailPreviously(const std::string& id) const;
  MessageRef GetActiveByPlacement(const std::string& placementId) const;  // the one to show; null: none
  bool IsActive(const MessageRef& message, const std::string& placementId = "") const;
  bool IsMessagePrefetched(const InAppMessage& message) const;
  std::vector<InAppMessageStatus> GetSingleInAppMessageStatus(const MessageRef& message,
                                                              const std::string& placementId) const;
};

}  // namespace Kestrix::Messaging
