#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix {

ENUM(BuildType, Debug, Production, AdHoc);

// What the publisher knows this build by.
struct CommonConfig : ConfigAsset<CommonConfig> {
  NESTED_ENUM(SDKLogLevels, Error, Warning, Log, Trace, None)

  static std::string GetApiKey() { return GetConfig()._apiKey; }
  Kestrix::BuildType BuildType() const { return _buildType; }
  void SetBuildType(Kestrix::BuildType buildType) { _buildType = buildType; }
  bool IsProductionMode() const { return _buildType == Kestrix::BuildType::Production; }
  void SetProductionMode(bool isProduction);
  const std::string& AppKey() const { return _appKey; }
  const std::string& ApiKey() const { return _apiKey; }
  const std::string& NonMobileBundleId() const { return _nonMobileBundleId; }

  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;
  bool Validate() const override { return !_apiKey.empty(); }

 private:
  Kestrix::BuildType _buildType = Kestrix::BuildType::Production;
  std::string _appKey, _apiKey, _nonMobileBundleId;
  SDKLogLevels logLevel = SDKLogLevels::Warning;
  DESCRIBED(CommonConfig)
};

// The publisher's services: addresses and tokens that belong to no module's own asset.
struct PublisherConfig : ConfigAsset<PublisherConfig> {
  std::string CollectorRegisterHost, CollectorEventsHost;  // behind "https://", the API key and a dot
  std::string PrivacyServiceUrl;                           // consent to share data
  std::string RemoteConfigUrl;                             // the root of the static configuration
  std::string ConfigResolverUrl;                           // of the dynamic one; {0}: the server affinity
  std::string ConfigResolverToken;
  std::string MessagingUrl;                   // messages for the player; {0}: the host that MessagingConfig names
  std::string MessagingHost, MessagingToken;  // where MessagingConfig names none
  std::string AdUnitServiceUrl;               // what ads are worth
  std::string LooseMailDomain;                // "@…": where dots and all behind a "+" don't make another address
  float StallSeconds = 30;                    // a download has failed when nothing has come for so long
  DESCRIBED(PublisherConfig)
};

}  // namespace Kestrix
