#include "sdk/core/CorePackage.h"

#include "sdk/core/BackgroundWork.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/ConsentApi.h"
#include "sdk/core/CoreAndroidBridge.h"
#include "sdk/core/CoreApi.h"
#include "sdk/core/CoreServiceBehaviours.h"
#include "sdk/core/KestrixPlatform.h"
#include "sdk/core/Packages.h"
#include "sdk/core/PlatformDataApi.h"

namespace Kestrix {

static const Packages::Entry<CorePackage> _entry(1, "com.kestrix.sdk.core", "core", "6.4.0");

// Creates the services that other packages get by an interface, and those that must exist from the start. GetService
// creates the package's other services on first use.
void CorePackage::Init() {
  KestrixPlatform::Instance();
  auto& prefs = BrisomiPlayerPrefsFactory::GetBrisomiPlayerPrefsForRuntimePlatform();
  PlatformDataApi = KestrixServiceFactory::Make<Kestrix::PlatformDataApi, IPlatformDataApi>();

  auto& coreApi = KestrixServiceFactory::Make<Kestrix::CoreApi, ICoreApi, IDeepLinkBroadcaster>();
  CoreApi = coreApi;
  DeepLinkBroadcaster = coreApi;
  auto& dataSharing = KestrixServiceFactory::Make<DataSharingConsentProvider, IDataSharingConsentProvider>();
  DataSharingConsentApi = dataSharing;
  ConsentApi = KestrixServiceFactory::Make<Kestrix::ConsentApi, IConsentApi>(dataSharing);

  ServiceBehaviourRegister::Add(KestrixServiceFactory::GetService<BackgroundWork>());
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<NetworkReachabilityServiceBehaviour>());
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<CoreServiceBehaviour>(coreApi));
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<ProvidersServiceBehaviour>(dataSharing));
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<BrisomiPlayerPrefsServiceBehaviour>(prefs));
  KestrixServiceFactory::Make<CoreAndroidBridge>();  // last: the device may call back immediately, or be missing
}

void CorePackage::AfterInit() {
  KestrixServiceFactory::GetService<Kestrix::ConsentApi>().RegisterCmpConsentUpdatedCallback();
}

}  // namespace Kestrix
