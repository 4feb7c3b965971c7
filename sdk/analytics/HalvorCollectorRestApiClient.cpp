#include "sdk/analytics/HalvorCollectorRestApiClient.h"

#include "engine/net/WebRequest.h"
#include "sdk/analytics/MessagePack.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Analytics {

static RetryPolicy Retries(float baseDelay, float maxDelay, int32_t maxRetries) {
  return {.MaxRetries = maxRetries,
          .BaseDelay = Engine::TimeSpan::Seconds(baseDelay),
          .MaxDelay = Engine::TimeSpan::Seconds(maxDelay),
          .FastFirst = true};
}

HalvorCollectorRestApiClient::HalvorCollectorRestApiClient(StandardPropertiesRepository& properties,
                                                           AnalyticsDiagnosticsApi& diagnostics,
                                                           const AnalyticsRemoteConfig& config,
                                                           IBrisomiPlayerPrefs& prefs)
    : _properties(properties),
      _register{.Failure = "Error registering: ",
                .FinalStatuses = {400, 401},
                .MaxParallel = INT32_MAX,
                .Retries = Retries(config.RegisterRetryBaseDelay, config.RegisterRetryMaxDelay,
                                   config.RegisterRetryMaxRetries),
                .Urls = {HalvorCollectorRestUrlsProvider::RegisterUrls(),
                         "Brisomi.Sdk.Analytics.HalvorLastSuccessfulRegisterUrl", prefs},
                .Succeeded = diagnostics.OnRegisterEndpointSuccess,
                .Failed = diagnostics.OnRegisterEndpointError},
      _sendEvents{.Failure = "Error sending batch: ",
                  .FinalStatuses = {400, 401, 413},
                  .MaxParallel = 6,
                  .Retries = Retries(config.SendEventsRetryBaseDelay, config.SendEventsRetryMaxDelay,
                                     config.SendEventsRetryMaxRetries),
                  .Urls = {HalvorCollectorRestUrlsProvider::EventsUrls(),
                           "Brisomi.Sdk.Analytics.HalvorLastSuccessfulEventsUrl", prefs},
                  .Succeeded = diagnostics.OnEventsEndpointSuccess,
                  .Failed = diagnostics.OnEventsEndpointError} {}

Engine::Routine HalvorCollectorRestApiClient::Register(Engine::Callback<void(bool, const std::string&)> onFinished) {
  co_await _properties.WaitForDeviceIds();
  Engine::Bytes body;
  MessagePack::Write(body, _properties.GetRegisterProperties());
  Response response;
  co_await Call(_register, body, response);
  onFinished(!response.HasError, response.Result[2].ToText());
}

Engine::Routine HalvorCollectorRestApiClient::SendBatchEvents(Engine::Bytes eventBatch,
                                                              Engine::Callback<void(bool)> onFinished) {
  Response response;
  co_await Call(_sendEvents, eventBatch, response);
  onFinished(!response.HasError);
}

Engine::Routine HalvorCollectorRestApiClient::Call(Operation& operation, const Engine::Bytes& body,
                                                   Response& response) {
  response.HasError = true;
  const std::vector<HalvorUrl> urls = operation.Urls.PrioritizedUrls();  // other calls may reorder them meanwhile
  for (const HalvorUrl& url : urls) {
    co_await RetryEngine::RunRoutine(operation.Retries, [&](RetryEngine::RetryResult& result) {
      return Try(operation, url, body, response, result);
    });
    if (!response.HasError) break;
  }
}

Engine::Routine HalvorCollectorRestApiClient::Try(Operation& operation, const HalvorUrl& url, const Engine::Bytes& body,
                                                  Response& response, RetryEngine::RetryResult& result) {
  using Result = RetryEngine::RoutineResult;
  co_await Post(operation, url, body, response);
  if (response.HasError) {
    result.Result = response.IsRetrayable ? Result::ERROR_RETRAYABLE : Result::ERROR_NO_RETRAYABLE;
    std::string error = operation.Failure + response.Error + " | " + (response.IsRetrayable ? "RETRY" : "NO RETRY");
    AnalyticsDiagnosticsApi::Notify(operation.Failed, HalvorError{url.Url, error});
  } else {
    operation.Urls.Prioritize(url);
    AnalyticsDiagnosticsApi::Notify(operation.Succeeded, HalvorResult{url.Url, url.IsDefault});
  }
}

Engine::Routine HalvorCollectorRestApiClient::Post(Operation& operation, const HalvorUrl& url,
                                                   const Engine::Bytes& body, Response& response) {
  co_await Engine::Until([&operation] { return operation.Underway < operation.MaxParallel; });
  Engine::WebRequest request("POST", url.Url);
  request.Headers = {{"Accept", "application/x-msgpack"},
                     {"Content-Type", "application/x-msgpack"},
                     {"x-kestrix-halvor-auth", CommonConfig::GetApiKey()}};
  request.FollowsRedirections = false;  // the API key must not reach another host
  request.TimeoutSeconds = 45;
  request.Body = body;
  ++operation.Underway;
  co_await request.Send();
  --operation.Underway;
  response = Read(operation, request.Reply());
}

// Returns [success, error text, …] or an empty value.
static Engine::Any ReadRecord(const Engine::Bytes& body) {
  Engine::Any record = MessagePack::Read(body);
  if (record.IsNone() || record.Is<Engine::ValueList>()) return record;
  throw Engine::SerializationError("The collector's response isn't a record.");
}

static std::string ErrorOf(const Engine::WebReply& reply) {
  std::string error;
  try {
    error = ReadRecord(reply.Body)[1].ToText();
  } catch (const Engine::SerializationError&) { error = reply.Text(); }
  return error.empty() ? "(" + std::to_string(reply.Status) + ")" : error;
}

HalvorCollectorRestApiClient::Response HalvorCollectorRestApiClient::Read(const Operation& operation,
                                                                          const Engine::WebReply& reply) {
  if (reply.Result == Engine::WebResult::Success) {
    try {
      return {.Result = ReadRecord(reply.Body)};
    } catch (const Engine::SerializationError& error) {
      return {.HasError = true, .IsRetrayable = true, .Error = error.what()};
    }
  }
  if (std::ranges::find(operation.FinalStatuses, reply.Status) != operation.FinalStatuses.end()) {
    return {.HasError = true, .Error = std::to_string(reply.Status)};
  }
  return {.HasError = true, .IsRetrayable = true, .Error = ErrorOf(reply)};
}

}  // namespace Kestrix::Analytics
