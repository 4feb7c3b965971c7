#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/AnalyticsDiagnosticsApi.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/HalvorCollectorRestUrls.h"
#include "sdk/analytics/StandardPropertiesRepository.h"
#include "sdk/core/GenericResponse.h"
#include "sdk/core/RetryEngine.h"

namespace Engine {
struct WebReply;
}

namespace Kestrix::Analytics {

// Sends requests to the collector. Each request tries one endpoint after another, several times each, until one accepts
// it. Main thread only.
class HalvorCollectorRestApiClient : public Engine::Object {
 public:
  HalvorCollectorRestApiClient(StandardPropertiesRepository& properties, AnalyticsDiagnosticsApi& diagnostics,
                               const AnalyticsRemoteConfig& config, IBrisomiPlayerPrefs& prefs);

  // Calls `onFinished` once, at the end. The token identifies this device to the collector; "" if it returned none.
  Engine::Routine Register(Engine::Callback<void(bool hasSucceeded, const std::string& deviceToken)> onFinished);
  Engine::Routine SendBatchEvents(Engine::Bytes eventBatch, Engine::Callback<void(bool hasSucceeded)> onFinished);

 private:
  using Response = GenericResponse<Engine::Any>;
  struct Operation {
    std::string Failure;
    std::vector<int64_t> FinalStatuses;  // statuses after which a retry at the same endpoint is useless
    int32_t MaxParallel;
    RetryPolicy Retries;
    HalvorCollectorRestUrlsPrioritizer Urls;
    Engine::Event<const HalvorResult&>& Succeeded;
    Engine::Event<const HalvorError&>& Failed;
    int32_t Underway = 0;
  };

  Engine::Routine Call(Operation& operation, const Engine::Bytes& body, Response& response);
  Engine::Routine Try(Operation& operation, const HalvorUrl& url, const Engine::Bytes& body, Response& response,
                      RetryEngine::RetryResult& result);
  Engine::Routine Post(Operation& operation, const HalvorUrl& url, const Engine::Bytes& body, Response& response);
  static Response Read(const Operation& operation, const Engine::WebReply& reply);

  StandardPropertiesRepository& _properties;
  Operation _register, _sendEvents;
};

}  // namespace Kestrix::Analytics
