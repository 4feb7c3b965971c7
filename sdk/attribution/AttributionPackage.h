#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "sdk/core/NativeInfo.h"

namespace Kestrix::Attribution {

// Reports the player's events to the attribution services, which determine the advertiser that has led to an
// installation.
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
