#pragma once

#include "engine/core/Object.h"

namespace Kestrix::Firebase {

struct IFirebaseAnalyticsApi {
  virtual ~IFirebaseAnalyticsApi() = default;
  virtual void OnStartupComplete() = 0;  // the vendor's dependencies are there
};

struct FirebaseAnalyticsPackage {
  static inline Engine::Ref<IFirebaseAnalyticsApi> FirebaseAnalyticsApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::Firebase
