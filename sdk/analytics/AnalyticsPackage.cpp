/*
 * Builds the analytics services, connects them and publishes them through the static references of
 * AnalyticsPackage. Init creates them in order of dependency: the collector client, then the batch
 * sender, the batch builder and the event API, each handed to the next. Only then does it
 * subscribe to the sources that raise events. AfterInit sets the watchdog of the AnalyticsWork
 * service that Init has made.
 */
#include "sdk/analytics/AnalyticsPackage.h"

#include "sdk/analytics/AnalyticsApi.h"
#include "sdk/analytics/AnalyticsServiceBehaviour.h"
#include "sdk/analytics/ConsentReporter.h"
#include "sdk/analytics/FpsRecorderServiceBehaviour.h"
#include "sdk/analytics/HearBeatServiceBehaviour.h"
#include "sdk/analytics/PerformanceReportServiceBehaviour.h"
#include "sdk/analytics/PredicateEventProcessor.h"
#include "sdk/analytics/SessionContextTracker.h"
#include "sdk/core/FeatureFlag.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/RemoteConfigProcessors.h"

namespace Kestrix::Analytics {

static const Packages::Entry<AnalyticsPackage> _entry(20, "com.kestrix.sdk.analytics", "analytics", "2.6.1");

using Factory = KestrixServiceFactory;

// The handlers stay registered after this function returns. They capture the event API by
// reference, which refers to the object itself and not to the local parameter, so it is the object
// that must still exist when they run.
static void ReportAdvertisingId(AnalyticsEventInternalApi& events) {
  auto& provider = Factory::GetService<AdvertisingIdProvider>();
  // A reason such as "timeout" becomes the event gaid_failure with the parameter reason =
  // "timeout". No priority is passed, so it gets the default, High.
  provider.OnAdvertisingIdFailure.Add(Engine::Bind(&events, [&events](const std::string& reason) {
    events.TrackCustomEvent("gaid_failure", {{"reason", reason}});
  }));
  // Only the id comes from the provider. Type, platform and status are constants, so a source for
  // another platform needs a handler with its own values.
  provider.AdvertisingId.Changed().Add(Engine::Bind(&events, [&events](const std::string& id) {
    events.TrackAdvertisingTracking(id, Vocabulary::AdvertisingType::AAID(), Vocabulary::Platform::Android(),
                                    Vocabulary::AuthorisationStatus::NotAssigned());
  }));
}

// Adds the processors that receive the game's events, besides the sender.
static void AddProcessors(EventProcessorService& processors) {
  // One instance serves both the predicate processor and the rule engine, so that rules look at
  // the same namespace the processor was given.
  auto& eventNamespace = Factory::Make<EventNamespaceProcessor>();
  processors.RegisterEventProcessor(Factory::Make<StandardizationEventProcessor>());
  processors.RegisterEventProcessor(Factory::Make<PredicateEventProcessor>(eventNamespace));
  // Without a rule engine the reference is empty and this step is skipped. It is checked only
  // here, so the rule engine has to be set up before this package for rules to get the "Event"
  // namespace.
  if (auto rules = RuleEngine::RuleEnginePackage::PredicateNamespaceApi) {
    rules->AddNamespaceProcessor("Event", eventNamespace);
  }
}

void AnalyticsPackage::Init() {
  auto& config = Factory::GetService<AnalyticsRemoteConfig>();
  RemoteConfig::RemoteConfigProcessors::AddRemoteConfigProcessor(config);

  auto& clientId = Factory::GetService<ClientIdProvider>();
  auto& properties = StandardPropertiesFactory::Get(clientId);
  // The namespace is needed here: inside this class, the plain name means the static member
  // AnalyticsDiagnosticsApi and not the type. The same goes for the other types qualified below.
  auto& diagnostics = Factory::Make<Analytics::AnalyticsDiagnosticsApi>();
  auto& client = Factory::Make<HalvorCollectorRestApiClient>(properties, diagnostics, config,
                                                             Factory::GetService<IBrisomiPlayerPrefs>());
  auto& registration = Factory::Make<RegisterService>(client, diagnostics);

  // The work, the sender and the batch builder all receive this one repository, so they act on the
  // same stored batches.
  auto& repository = EventBatchRepositoryFactory::Get(config.MaxStoredBatches);
  auto& work = Factory::Make<AnalyticsWork>(repository);
  auto& sender = Factory::Make<BatchSenderService>(client, diagnostics, repository, work);
  auto& filter = Factory::Make<FilteringService>(config);
  auto& processors = Factory::Make<EventProcessorService>();
  auto& batchBuilder = Factory::Make<BatchBuilderService>(sender, repository, work, filter, processors, clientId);
  auto& automaticFlush = Factory::Make<AutomaticFlushService>(batchBuilder, config);
  auto& funnel = Factory::Make<FunnelTrackingService>();
  auto& events = Factory::Make<Analytics::AnalyticsEventInternalApi, IAnalyticsEventApi>(batchBuilder, filter, funnel);
  auto& performance = Factory::Make<PerformanceReportServiceBehaviour, IAnalyticsPerformanceApi>(events);

  ServiceBehaviourRegister::Add(Factory::Make<AnalyticsServiceBehaviour>(batchBuilder, sender, repository, registration,
                                                                         automaticFlush, events, properties));
  ServiceBehaviourRegister::Add(Factory::Make<FpsRecorderServiceBehaviour>(events, config));
  ServiceBehaviourRegister::Add(Factory::Make<HearBeatServiceBehaviour>(events, config));
  ServiceBehaviourRegister::Add(performance);

  // Up to this point the static references are unset, so the constructors called above must use
  // their arguments and not AnalyticsPackage.
  AnalyticsApi = Factory::Make<Analytics::AnalyticsApi, IAnalyticsApi>(batchBuilder, sender, registration,
                                                                       automaticFlush, clientId);
  // Both references point to the same object. The first shows only the public interface, the
  // second adds the events of the SDK.
  AnalyticsEventApi = events;
  AnalyticsEventInternalApi = events;
  AnalyticsPerformanceApi = performance;
  EventPipelineProcessorApi = processors;
  FunnelTrackingApi = funnel;
  AnalyticsDiagnosticsApi = diagnostics;

  // Comes before the subscriptions below, so that events raised by their handlers find these
  // processors registered.
  AddProcessors(processors);
  ReportAdvertisingId(events);
  Factory::Make<ConsentReporter>(events, batchBuilder);
  Factory::GetService<AttributedInstallProvider>().OnAttributedInstall.Add(
      Engine::Bind<&Analytics::AnalyticsEventInternalApi::TrackInstall>(&events));
  Factory::Make<SessionContextTracker>(events, diagnostics);  // last, since it may fail without the device layer
}

// The percentage is read once, so a later change in the remote config doesn't reach the watchdog
// through this method unless it is called again.
void AnalyticsPackage::AfterInit() {
  int32_t percentage = Factory::GetService<AnalyticsRemoteConfig>().WatchdogFeatureFlagPercentage;
  bool isWatched = Factory::GetService<FeatureFlag>().ShouldEnableFeature("Analytics.Watchdog", percentage);
  Factory::GetService<AnalyticsWork>().SetWatchDogStatus(isWatched);
}

}  // namespace Kestrix::Analytics
