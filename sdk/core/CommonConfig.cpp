#include "sdk/core/CommonConfig.h"

namespace Kestrix {

DESCRIBE(CommonConfig, Engine::DataAsset, _buildType, _appKey, _apiKey, _nonMobileBundleId, logLevel);
DESCRIBE(PublisherConfig, Engine::DataAsset, CollectorRegisterHost, CollectorEventsHost, PrivacyServiceUrl,
         RemoteConfigUrl, ConfigResolverUrl, ConfigResolverToken, MessagingUrl, MessagingHost, MessagingToken,
         AdUnitServiceUrl, LooseMailDomain, StallSeconds);

void CommonConfig::SetProductionMode(bool isProduction) {
  _buildType = isProduction ? Kestrix::BuildType::Production : Kestrix::BuildType::Debug;
}

void CommonConfig::Load(const std::string& appConfig, const Engine::Any& appConfigJson) {
  _appKey = appConfig;
  _apiKey = Engine::FromAny<std::string>(appConfigJson["HalvorKey"]);
}

}  // namespace Kestrix
