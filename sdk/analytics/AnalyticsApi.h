#pragma once

#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/analytics/AutomaticFlushService.h"
#include "sdk/analytics/RegisterService.h"
#include "sdk/core/Providers.h"

namespace Kestrix::Analytics {

// The pipeline's services behind one interface.
class AnalyticsApi : public Engine::Object, public IAnalyticsApi {
 public:
  AnalyticsApi(BatchBuilderService& batchBuilder, BatchSenderService& sender, RegisterService& registration,
               AutomaticFlushService& automaticFlush, const ClientIdProvider& clientId)
      : _batchBuilder(batchBuilder),
        _sender(sender),
        _registration(registration),
        _automaticFlush(automaticFlush),
        _clientId(clientId) {}

  void Flush(Engine::Callback<void(bool)> onFinish) override { _batchBuilder.Flush(std::move(onFinish)); }
  void Flush(Engine::Callback<void()> onFinishSuccessfully) override {
    _batchBuilder.Flush([onFinishSuccessfully](bool isSent) {
      if (isSent) onFinishSuccessfully();
    });
  }
  void ChangeBuildType(BuildType buildType) override { _batchBuilder.ChangeBuildType(buildType); }
  std::string GetDeviceToken() const override { return _token.Get(); }
  bool IsTokenPending() const override { return _token.Get().empty() && !_registration.HasFailed(); }
  Engine::Event<const std::string&>& OnDeviceTokenChanged() override { return _token.Changed(); }
  void ForceDeviceToken(const std::string& deviceToken) override { _registration.ForceDeviceToken(deviceToken); }
  void Stop() override { _sender.Stop(); }
  void Start() override { _sender.Start(); }
  void StopAutomaticFlush() override { _automaticFlush.Stop(); }
  void StartAutomaticFlush() override { _automaticFlush.Start(); }
  void OverrideStore(const std::string& store) override {
    KestrixServiceFactory::GetService<StoreProvider>().OverrideStore(store);
  }
  std::string GetClientID() const override { return _clientId.ClientId; }

 private:
  BatchBuilderService& _batchBuilder;
  BatchSenderService& _sender;
  RegisterService& _registration;
  AutomaticFlushService& _automaticFlush;
  const ClientIdProvider& _clientId;
  ObservableValue<std::string>& _token = KestrixServiceFactory::GetService<DeviceTokenProvider>().DeviceToken;
};

}  // namespace Kestrix::Analytics
