#include "sdk/messaging/InAppMessageDebugApi.h"

#include "sdk/messaging/InAppMessageRetriever.h"
#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Messaging {

Engine::DateTime InAppMessageDebugService::GetLastFetchTimestamp() const {
  return KestrixServiceFactory::GetService<InAppMessageRetriever>().GetLastFetchTimestamp();
}

std::optional<InAppMessageDebugInfo> InAppMessageDebugService::GetInAppMessageDebugInfo(const std::string& messageId) {
  MessageRef message = _provider.GetById(messageId);
  if (!message) return {};
  InAppMessageDebugInfo info;
  info.NextOpportunity = FrequencyCapping::FrequencyService(SharedClock()).NextOpportunity(*message);
  info.Id = message->Id;
  info.Name = message->Name;
  info.Rules = message->Rules;
  info.IsPrefetched = _provider.IsMessagePrefetched(*message);
  for (const std::string& placement : message->Placements) {
    info.StatusFlags[placement] = _provider.GetSingleInAppMessageStatus(message, placement);
  }
  if (auto rules = RuleEngine::RuleEnginePackage::PredicateDebugApi) {
    info.IndividualRuleCompliance = rules->EvalIndividualRules(message->Rules);
  }
  info.FrequencyState = message->Frequency().Stats;
  info.StartDate = message->StartDate;
  info.EndDate = message->EndDate;
  return info;
}

}  // namespace Kestrix::Messaging
