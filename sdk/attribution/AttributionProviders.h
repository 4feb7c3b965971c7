#pragma once

#include "sdk/attribution/AttributionPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Attribution {

// A service that determines the source of installations.
struct IAttributionInternalApi : IAttributionApi {
  virtual void SetAppVersion(const std::string& version) = 0;
  virtual void SetHalvorDeviceToken(const std::string& deviceToken) = 0;  // the device's token at the event collector
  virtual void SetPushToken(const std::string& pushToken) = 0;
  virtual Engine::Event<int32_t>& OnConversionValueChanged() = 0;  // a rating of the player for the app store
  virtual void SetContextInstall(const std::string& clientGeneratedKey) = 0;
  virtual void StartInternalApi() = 0;
  virtual void SetDataSharingConsent(bool isGranted) = 0;
};

// A module that provides such a service adds it here in its `Register`. The service is created when the attribution
// starts.
struct AttributionInternalApiRepository : Engine::Object {
  template <class T>
  static void RegisterInternalApi() {
    KestrixServiceFactory::GetService<AttributionInternalApiRepository>()._factories.push_back(
        []() -> IAttributionInternalApi& { return KestrixServiceFactory::Make<T>(); });
  }
  std::vector<Engine::Ref<IAttributionInternalApi>> InitializeInternalApis() const {
    std::vector<Engine::Ref<IAttributionInternalApi>> made;
    for (auto* make : _factories) made.push_back(make());
    return made;
  }

 private:
  std::vector<IAttributionInternalApi& (*)()> _factories;
};

}  // namespace Kestrix::Attribution
