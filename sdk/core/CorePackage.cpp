#include "sdk/core/CorePackage.h"

#include "sdk/core/BackgroundWork.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixPlatform.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Packages.h"
#include "sdk/core/PlatformDataApi.h"

namespace Kestrix {

static const Packages::Entry<CorePackage> _entry(1, "com.kestrix.sdk.core", "core", "6.4.0");

// What all other packages stand on. Classes that need no more than their constructor are made on the first request.
void CorePackage::Init() {
  KestrixPlatform::Instance();
  auto& prefs = KestrixServiceFactory::Make<EnginePlayerPrefs, IBrisomiPlayerPrefs>();
  PlatformDataApi = KestrixServiceFactory::Make<Kestrix::PlatformDataApi, IPlatformDataApi>();
  ServiceBehaviourRegister::Add(KestrixServiceFactory::GetService<BackgroundWork>());
  ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<BrisomiPlayerPrefsServiceBehaviour>(prefs));
}

}  // namespace Kestrix
