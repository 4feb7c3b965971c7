#include "sdk/bugsnag/BugsnagConfig.h"

#include <algorithm>

namespace Kestrix::Bugsnag {

using Engine::Platform;

DESCRIBE(BugsnagConfig, Engine::DataAsset, _configVersion, _bugsnagProdiOSApiKey, _bugsnagProdAndroidApiKey,
         _bugsnagProdWebglApiKey, _bugsnagProdAmazonApiKey, _bugsnagProdWindowsApiKey, _bugsnagProdMacApiKey,
         _bugsnagDeviOSApiKey, _bugsnagDevAndroidApiKey, _bugsnagDevWebglApiKey, _bugsnagDevAmazonApiKey,
         _bugsnagDevWindowsApiKey, _bugsnagDevMacApiKey, _bugsnagDynamicConfigCacheTime, _reportPercentageForIos,
         _reportPercentageForAndroid, _reportPercentageForStandalone, _reportPercentageForWebGL);

const BugsnagConfig::PlatformSettings BugsnagConfig::_platforms[] = {
    {Platform::Android, &BugsnagConfig::_bugsnagProdAndroidApiKey, &BugsnagConfig::_bugsnagDevAndroidApiKey,
     &BugsnagConfig::_reportPercentageForAndroid},
    {Platform::Ios, &BugsnagConfig::_bugsnagProdiOSApiKey, &BugsnagConfig::_bugsnagDeviOSApiKey,
     &BugsnagConfig::_reportPercentageForIos},
    {Platform::Web, &BugsnagConfig::_bugsnagProdWebglApiKey, &BugsnagConfig::_bugsnagDevWebglApiKey,
     &BugsnagConfig::_reportPercentageForWebGL},
    {Platform::Windows, &BugsnagConfig::_bugsnagProdWindowsApiKey, &BugsnagConfig::_bugsnagDevWindowsApiKey,
     &BugsnagConfig::_reportPercentageForStandalone},
    {Platform::MacOs, &BugsnagConfig::_bugsnagProdMacApiKey, &BugsnagConfig::_bugsnagDevMacApiKey,
     &BugsnagConfig::_reportPercentageForStandalone}};

const BugsnagConfig::PlatformSettings* BugsnagConfig::Find(Platform platform) {
  const auto* found = std::ranges::find(_platforms, platform, &PlatformSettings::Platform);
  return found == std::end(_platforms) ? nullptr : found;
}
std::string BugsnagConfig::GetApiKeyForPlatform(Platform platform, bool isProductionMode) const {
  const PlatformSettings* settings = Find(platform);
  if (!settings) return "";
  return this->*(isProductionMode ? settings->ProductionKey : settings->DevelopmentKey);
}
int32_t BugsnagConfig::GetReportPercentageForPlatform(Platform platform) const {
  const PlatformSettings* settings = Find(platform);
  return settings ? this->*settings->ReportPercentage : 100;
}

// The member "_bugsnagProdMacApiKey" is called "BugsnagProdMacApiKey" in the JSON.
void BugsnagConfig::Load(const std::string&, const Engine::Any& appConfigJson) {
  for (const Engine::Field* field : OwnType.Fields()) {
    if (!field->Name.ends_with("ApiKey")) continue;
    field->Set(static_cast<Engine::Object*>(this), appConfigJson["B" + std::string(field->Name.substr(2))]);
  }
}

}  // namespace Kestrix::Bugsnag
