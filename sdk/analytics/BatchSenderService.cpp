#include "sdk/analytics/BatchSenderService.h"

#include "engine/core/Error.h"
#include "sdk/core/Providers.h"

namespace Kestrix::Analytics {

static ObservableValue<std::string>& DeviceToken() {
  return KestrixServiceFactory::GetService<DeviceTokenProvider>().DeviceToken;
}
static std::string PushToken() {
  return KestrixServiceFactory::GetService<ProtectedPlayerPrefs>().GetString("Kestrix.Analytics.PushToken");
}

BatchSenderService::BatchSenderService(HalvorCollectorRestApiClient& client, AnalyticsDiagnosticsApi& diagnostics,
                                       EventBatchRepository& repository, AnalyticsWork& work)
    : _client(client), _diagnostics(diagnostics), _repository(repository), _work(work) {
  // Runs on the worker, which may still be writing an earlier batch without a token.
  DeviceToken().Changed().Add(Engine::Bind(this, [this](const std::string&) {
    _work.Schedule("Update Partial Batches: OnDeviceTokenChanged",
                   Engine::Bind<&BatchSenderService::CompletePartialBatches>(this));
  }));
}

void BatchSenderService::SendBatch(const std::string& id, EventBatch batch, const OnFinish& onFinish) {
  {
    std::lock_guard lock(_lock);
    _underway.insert(id);
  }
  batch.SetTokens(DeviceToken().Get(), PushToken());
  Engine::RunOnMainThread(Engine::Bind(this, [this, id, payload = batch.Serialize(), onFinish] {
    Send(payload, Engine::Bind(this, [this, id, onFinish](bool isSent) {
           HandleFinished(id, isSent);
           onFinish(isSent);
           AnalyticsDiagnosticsApi::Notify(_diagnostics.OnEventsFinished, isSent);
         }));
  }));
}

void BatchSenderService::Send(const Engine::Bytes& payload, const OnFinish& onFinish) {
  bool isOnline = KestrixServiceFactory::GetService<NetworkReachabilityProvider>().IsNetworkReachable();
  if (_isForcedOffline || !isOnline) return onFinish(false);
  Engine::Routines::Start(_client.SendBatchEvents(payload, onFinish));
}

// A batch counts as being sent until its file is deleted, so that it isn't sent twice.
void BatchSenderService::HandleFinished(const std::string& id, bool isSent) {
  if (!isSent) return Forget(id);
  ++_work.NumBatchesSend;
  _work.Schedule("Delete Batch", Engine::Bind(this, [this, id] {
                   _repository.Delete(id);
                   Forget(id);
                 }));
}

bool BatchSenderService::IsUnderway(const std::string& id) const {
  std::lock_guard lock(_lock);
  return _underway.contains(id);
}
void BatchSenderService::Forget(const std::string& id) {
  std::lock_guard lock(_lock);
  _underway.erase(id);
}

void BatchSenderService::SendPersistedBatches() {
  _work.Schedule("PersistedBatches", Engine::Bind<&BatchSenderService::ResendAll>(this));
}

// Sends the stored batches that aren't being sent already; invalid ones are deleted.
void BatchSenderService::ResendAll() {
  if (DeviceToken().Get().empty()) return;
  for (const std::string& id : _repository.PersistedBatches()) {
    if (IsUnderway(id)) continue;
    try {
      SendBatch(id, EventBatch::Deserialize(_repository.Get(id)), {});
    } catch (const Engine::SerializationError&) { _repository.Delete(id); }
  }
}

// Completes the batches that were stored before the device was registered.
void BatchSenderService::CompletePartialBatches() {
  std::vector<std::string> ids = _repository.PersistedPartialBatches();
  for (const std::string& id : ids) _repository.UpdatePartialBatch(id, _repository.Get(id));
  if (!ids.empty()) ResendAll();
}

}  // namespace Kestrix::Analytics
