#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "sdk/core/NativeInfo.h"

namespace Kestrix::Attribution {

// Finds out which advertiser has brought an installation, and reports the player's later events to the attribution
// services.
struct IAttributionApi {
  virtual ~IAttributionApi() = default;
  virtual void RequestTrackingAuthorizationWithCompletionHandler(
      Engine::Callback<void(IDFAPermissionStatus)> callback) = 0;
  virtual void SendEvent(const std::string& eventName, const std::map<std::string, std::string>& eventValues) = 0;
  virtual void SetUserId(const std::string& userId) = 0;
};

struct AttributionPackage {
  static inline Engine::Ref<IAttributionApi> AttributionApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::Attribution
