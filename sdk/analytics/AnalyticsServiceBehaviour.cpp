#include "sdk/analytics/AnalyticsServiceBehaviour.h"

#include "sdk/core/Packages.h"
#include "sdk/core/Providers.h"
#include "sdk/core/WaitUntilWithTimeout.h"

namespace Kestrix::Analytics {

template <class T>
static T& Get() {
  return KestrixServiceFactory::GetService<T>();
}

static bool IsRegistered() { return !Get<DeviceTokenProvider>().DeviceToken.Get().empty(); }

AnalyticsServiceBehaviour::AnalyticsServiceBehaviour(BatchBuilderService& batchBuilder, BatchSenderService& sender,
                                                     EventBatchRepository& repository, RegisterService& registration,
                                                     AutomaticFlushService& automaticFlush,
                                                     AnalyticsEventInternalApi& events,
                                                     const StandardPropertiesRepository& properties)
    : _batchBuilder(batchBuilder),
      _sender(sender),
      _repository(repository),
      _registration(registration),
      _automaticFlush(automaticFlush),
      _events(events),
      _properties(properties) {
  Get<NetworkReachabilityProvider>().Reachability.Changed().Add(
      Engine::Bind<&AnalyticsServiceBehaviour::HandleReachability>(this));
  Get<TelephonyStatusProvider>().TelephonyStatus.Changed().Add(
      Engine::Bind<&AnalyticsServiceBehaviour::HandleNetworkType>(this));
}

// Calls that need the device come last, since they may fail.
void AnalyticsServiceBehaviour::Start() {
  _registration.Start();
  _automaticFlush.Start();
  _events.TrackDeviceProperties();
  _events.TrackSDKPackages(Vocabulary::Engine::GameEngine(), Engine::Device().EngineVersion,
                           NativeInfo::GetPackageName(), Packages::GetPackages());
  _events.TrackDeviceProperty("sys.standard_properties", _properties.GetStandardProperties());
}

void AnalyticsServiceBehaviour::OnApplicationPause(bool isPaused) {
  if (isPaused) {
    _batchBuilder.Store();
  } else {
    _sender.SendPersistedBatches();
  }
}

void AnalyticsServiceBehaviour::HandleNetworkType(const std::string& type) {
  _events.TrackDeviceProperty("sys.network_type", Engine::Any(type));
}

void AnalyticsServiceBehaviour::HandleReachability(const Engine::Reachability& reachability) {
  _events.TrackDeviceProperty("sys.network_state",
                              Engine::Any(NetworkReachabilityProvider::GetNetworkState(reachability)));
  if (reachability == Engine::Reachability::None) return;
  if (IsRegistered()) return FlushAndResend();
  Engine::Routines::Stop(_sendOnceRegistered);
  _sendOnceRegistered = Engine::Routines::Start(SendOnceRegistered());
}

Engine::Routine AnalyticsServiceBehaviour::SendOnceRegistered() {
  co_await WaitUntilWithTimeout([this] { return IsRegistered() && _repository.PersistedPartialBatches().empty(); }, 10);
  FlushAndResend();
}

// When the collector accepts batches, older ones are sent, too.
void AnalyticsServiceBehaviour::FlushAndResend() {
  _batchBuilder.Flush(Engine::Bind(this, [this](bool isSent) {
    if (isSent) _sender.SendPersistedBatches();
  }));
}

}  // namespace Kestrix::Analytics
