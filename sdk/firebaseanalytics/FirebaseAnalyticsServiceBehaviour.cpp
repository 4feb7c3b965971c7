#include "sdk/firebaseanalytics/FirebaseAnalyticsServiceBehaviour.h"

#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/Consent.h"
#include "sdk/core/Packages.h"

namespace Kestrix::Firebase {

static const Packages::Entry<FirebaseAnalyticsPackage> _entry(120, "com.kestrix.sdk.firebase.analytics",
                                                              "firebaseanalytics", "11.8.1-1.0.1");

void FirebaseAnalyticsPackage::Init() {
  auto& service = KestrixServiceFactory::Make<FirebaseAnalyticsServiceBehaviour>();
  ServiceBehaviourRegister::Add(service);
  FirebaseAnalyticsApi = service;
}

FirebaseAnalyticsServiceBehaviour::FirebaseAnalyticsServiceBehaviour()
    : _appInstanceId(KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>(), "Kestrix.Firebase.AppInstanceId") {}

static void SetCollectionEnabled(bool isEnabled) {
  Engine::Bridge::Call("Firebase.SetAnalyticsCollectionEnabled", {isEnabled});
}

void FirebaseAnalyticsServiceBehaviour::Start() {
  auto& consent = KestrixServiceFactory::GetService<IDataSharingConsentProvider>();
  SetCollectionEnabled(consent.IsConsentGranted());
  consent.OnIsConsentGrantedChanged().Add([](bool isGranted) {
    Engine::Log::Info("[FIREBASE] Analytics Collection Enabled: " + Engine::Any(isGranted).ToText());
    SetCollectionEnabled(isGranted);
  });
}

void FirebaseAnalyticsServiceBehaviour::OnStartupComplete() {
  Engine::Bridge::CallAsync("Firebase.GetAnalyticsInstanceId", {},
                            Engine::Bind<&FirebaseAnalyticsServiceBehaviour::HandleAppInstanceId>(this));
}

void FirebaseAnalyticsServiceBehaviour::HandleAppInstanceId(Engine::Any response) {
  std::string appInstanceId = response.ToText();
  if (appInstanceId == _appInstanceId.Get()) return;
  _appInstanceId.Set(appInstanceId);
  Engine::Log::Info("[FIREBASE] There is a new App Instance ID");  // without the id, which is personal data
  if (auto events = Analytics::AnalyticsPackage::AnalyticsEventApi) {
    events->TrackCustomEvent("firebase_app_instance_id", {{"user_pseudo_id", response}});
  }
}

}  // namespace Kestrix::Firebase
