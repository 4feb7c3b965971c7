#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix {

ENUM(BuildType, Debug, Production, AdHoc);

// The values that identify this build to the publisher.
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

// The addresses and tokens of the publisher's services, unless they belong to the config asset of one module.
struct PublisherConfig : ConfigAsset<PublisherConfig> {
  std::string CollectorRegisterHost, CollectorEventsHost;  // behind "https://", the API key and a dot
  std::string PrivacyServiceUrl;                           // for consent to data sharing
  std::string RemoteConfigUrl;                             // the root of the static configuration
  std::string ConfigResolverUrl;  // address of the dynamic configuration; {0}: the server affinity
  std::string ConfigResolverToken;
  std::string MessagingUrl;                   // in-app messages; {0}: the host from MessagingConfig
  std::string MessagingHost, MessagingToken;  // used if MessagingConfig has none
  std::string AdUnitServiceUrl;               // prices of ads
  std::string LooseMailDomain;                // "@…": in its mail addresses, dots and everything after "+" are ignored
  float StallSeconds = 30;                    // a download fails if no data arrives for this time
  DESCRIBED(PublisherConfig)
};

}  // namespace Kestrix
