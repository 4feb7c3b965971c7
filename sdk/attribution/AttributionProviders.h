#pragma once

#include "sdk/attribution/AttributionPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Attribution {

// A service that finds out where installations come from. What it is told lasts for this run.
struct IAttributionInternalApi : IAttributionApi {
  virtual void SetAppVersion(const std::string& version) = 0;
  virtual void SetHalvorDeviceToken(const std::string& deviceToken) = 0;  // of the collector of events
  virtual void SetPushToken(const std::string& pushToken) = 0;
  virtual Engine::Event<int32_t>& OnConversionValueChanged() = 0;  // the store's own measure of a player
  virtual void SetContextInstall(const std::string& clientGeneratedKey) = 0;
  virtual void StartInternalApi() = 0;
  virtual void SetDataSharingConsent(bool isGranted) = 0;
};

// A module that brings such a service says so in its `Register`; it is made when the attribution starts.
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
