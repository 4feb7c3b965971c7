#include "sdk/messaging/InAppMessageProvider.h"

#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Messaging {

MessageRef InAppMessageProvider::GetByIdIfDidNotFailPreviously(const std::string& id) const {
  return _failures.DidMessageTriggerPreviouslyFail(id) ? nullptr : GetById(id);
}

MessageRef InAppMessageProvider::GetActiveByPlacement(const std::string& placementId) const {
  for (const MessageRef& message : _messages.GetByPlacement(placementId)) {
    if (IsMessagePrefetched(*message) && IsActive(message, placementId)) return message;
  }
  return nullptr;
}

// The rule is checked last, since it is the slowest.
bool InAppMessageProvider::IsActive(const MessageRef& message, const std::string& placementId) const {
  return !_failures.DidMessageTriggerPreviouslyFail(message->Id) && IsStarted(*message) && !IsExpired(*message) &&
         _frequency.CanDisplay(*message) && FulfillsPlacementFreqCapping(placementId) &&
         FulfillsPredicateRule(*message);
}

// ---- Conditions of a message

bool InAppMessageProvider::IsMessagePrefetched(const InAppMessage& message) const {
  if (message.Type != InAppMessageType::TRIGGERED) return true;
  return _prefetchedMessagesIds && _prefetchedMessagesIds->contains(message.Id);
}
bool InAppMessageProvider::IsStarted(const InAppMessage& message) const {
  return !message.StartDate || *message.StartDate <= SharedClock().Get()->GetServerTime();
}
bool InAppMessageProvider::IsExpired(const InAppMessage& message) const {
  return message.EndDate && *message.EndDate < SharedClock().Get()->GetServerTime();
}
bool InAppMessageProvider::FulfillsPredicateRule(const InAppMessage& message) {
  auto rules = RuleEngine::RuleEnginePackage::PredicateApi;
  return rules && rules->Eval(message.Rules);
}
bool InAppMessageProvider::FulfillsPlacementFreqCapping(const std::string& placementId) const {
  PlacementRef placement = _placements.GetById(placementId);
  return !placement || _frequency.CanDisplay(*placement);
}

// ---- Status for debugging

InAppMessageStatus InAppMessageProvider::Capped(const char* status, FrequencyCapping::IFrequent& item) const {
  InAppMessageStatus capped{status};
  for (auto unit : _frequency.FrequencyUnitsUnfulfilled(item)) capped.Values.push_back(Engine::EnumName(unit));
  return capped;
}

std::vector<InAppMessageStatus> InAppMessageProvider::GetSingleInAppMessageStatus(
    const MessageRef& message, const std::string& placementId) const {
  if (IsActive(message, placementId) && IsMessagePrefetched(*message)) return {{"available"}};
  std::vector<InAppMessageStatus> reasons;
  if (!IsStarted(*message)) reasons.push_back({"not-started"});
  if (IsExpired(*message)) reasons.push_back({"ended"});
  if (!IsMessagePrefetched(*message)) reasons.push_back({"not-prefetched"});
  if (!FulfillsPredicateRule(*message)) reasons.push_back({"rule-engine-imparity"});
  if (!FulfillsPlacementFreqCapping(placementId)) {
    reasons.push_back(Capped("placement-freq-capped", *_placements.GetById(placementId)));
  }
  if (!_frequency.CanDisplay(*message)) reasons.push_back(Capped("freq-capped", *message));
  if (_failures.DidMessageTriggerPreviouslyFail(message->Id)) reasons.push_back({"trigger-failed"});
  return reasons;
}

Engine::OrderedMap<std::string, std::vector<InAppMessageStatus>> InAppMessageProvider::GetInAppMessagesPlacementStatus(
    const std::string& placementId) const {
  Engine::OrderedMap<std::string, std::vector<InAppMessageStatus>> statuses;
  for (const MessageRef& message : _messages.GetByPlacement(placementId)) {
    statuses[message->Id] = GetSingleInAppMessageStatus(message, placementId);
  }
  return statuses;
}

}  // namespace Kestrix::Messaging
