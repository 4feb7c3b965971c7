#include "sdk/bugsnag/BugsnagConfig.h"

#include <algorithm>

namespace Kestrix::Bugsnag {

using Config = BugsnagConfig;
using Engine::Platform;

DESCRIBE(BugsnagConfig, Engine::DataAsset, _configVersion, _bugsnagProdiOSApiKey, _bugsnagProdAndroidApiKey,
         _bugsnagProdWebglApiKey, _bugsnagProdAmazonApiKey, _bugsnagProdWindowsApiKey, _bugsnagProdMacApiKey,
         _bugsnagDeviOSApiKey, _bugsnagDevAndroidApiKey, _bugsnagDevWebglApiKey, _bugsnagDevAmazonApiKey,
         _bugsnagDevWindowsApiKey, _bugsnagDevMacApiKey, _bugsnagDynamicConfigCacheTime, _reportPercentageForIos,
         _reportPercentageForAndroid, _reportPercentageForStandalone, _reportPercentageForWebGL);

const Config::PlatformSettings Config::_platforms[] = {
    {Platform::Android, &Config::_bugsnagProdAndroidApiKey, &Config::_bugsnagDevAndroidApiKey,
     &Config::_reportPercentageForAndroid},
    {Platform::Ios, &Config::_bugsnagProdiOSApiKey, &Config::_bugsnagDeviOSApiKey, &Config::_reportPercentageForIos},
    {Platform::Web, &Config::_bugsnagProdWebglApiKey, &Config::_bugsnagDevWebglApiKey,
     &Config::_reportPercentageForWebGL},
    {Platform::Windows, &Config::_bugsnagProdWindowsApiKey, &Config::_bugsnagDevWindowsApiKey,
     &Config::_reportPercentageForStandalone},
    {Platform::MacOs, &Config::_bugsnagProdMacApiKey, &Config::_bugsnagDevMacApiKey,
     &Config::_reportPercentageForStandalone}};

const Config::PlatformSettings* Config::Find(Platform platform) {
  const auto* found = std::ranges::find(_platforms, platform, &PlatformSettings::Platform);
  return found == std::end(_platforms) ? nullptr : found;
}
std::string Config::GetApiKeyForPlatform(Platform platform, bool isProductionMode) const {
  const PlatformSettings* settings = Find(platform);
  if (!settings) return "";
  return this->*(isProductionMode ? settings->ProductionKey : settings->DevelopmentKey);
}
int32_t Config::GetReportPercentageForPlatform(Platform platform) const {
  const PlatformSettings* settings = Find(platform);
  return settings ? this->*settings->ReportPercentage : 100;
}

// "_bugsnagProdMacApiKey" is "BugsnagProdMacApiKey" there.
void Config::Load(const std::string&, const Engine::Any& appConfigJson) {
  for (const Engine::Field* field : Description.Fields()) {
    if (!field->Name.ends_with("ApiKey")) continue;
    field->Set(static_cast<Engine::Object*>(this), appConfigJson["B" + std::string(field->Name.substr(2))]);
  }
}

}  // namespace Kestrix::Bugsnag
