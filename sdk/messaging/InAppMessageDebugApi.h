#pragma once

#include "sdk/frequencycapping/FrequencyService.h"
#include "sdk/messaging/InAppMessageProvider.h"

namespace Kestrix::Messaging {

// All conditions for one message, to find out why it isn't shown.
struct InAppMessageDebugInfo {
  using Statuses = std::vector<InAppMessageStatus>;
  std::string Id, Name, Rules;
  bool IsPrefetched = false;
  Engine::OrderedMap<std::string, Statuses> StatusFlags;           // by placement
  Engine::OrderedMap<std::string, bool> IndividualRuleCompliance;  // by condition
  Kestrix::FrequencyCapping::FrequencyState FrequencyState;
  std::optional<Engine::DateTime> StartDate, EndDate;
  Kestrix::FrequencyCapping::NextOpportunity NextOpportunity;  // from its own caps
};

struct IInAppMessageDebugApi {
  virtual ~IInAppMessageDebugApi() = default;
  virtual std::optional<InAppMessageDebugInfo> GetInAppMessageDebugInfo(const std::string& messageId) = 0;
  virtual Engine::DateTime GetLastFetchTimestamp() const = 0;
  virtual std::vector<MessageRef> GetAllCachedMessages() const = 0;
  // By message; empty for a placement without messages.
  virtual Engine::OrderedMap<std::string, InAppMessageDebugInfo::Statuses> GetInAppMessagesPlacementStatus(
      const std::string& placementId) const = 0;
  virtual MessageRef PeekNextEligibleInAppMessage(const std::string& placementId) const = 0;  // null if there is none
};

class InAppMessageDebugService : public Engine::Object, public IInAppMessageDebugApi {
 public:
  std::optional<InAppMessageDebugInfo> GetInAppMessageDebugInfo(const std::string& messageId) override;
  Engine::DateTime GetLastFetchTimestamp() const override;
  std::vector<MessageRef> GetAllCachedMessages() const override { return _messages.GetAllCachedMessages(); }
  Engine::OrderedMap<std::string, InAppMessageDebugInfo::Statuses> GetInAppMessagesPlacementStatus(
      const std::string& placementId) const override {
    return _provider.GetInAppMessagesPlacementStatus(placementId);
  }
  MessageRef PeekNextEligibleInAppMessage(const std::string& placementId) const override {
    return _provider.GetActiveByPlacement(placementId);
  }

 private:
  InAppMessageCache& _messages = KestrixServiceFactory::GetService<InAppMessageCache>();
  InAppMessageProvider& _provider = KestrixServiceFactory::GetService<InAppMessageProvider>();
};

}  // namespace Kestrix::Messaging
