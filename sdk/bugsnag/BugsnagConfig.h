#pragma once

#include "engine/device/Device.h"
#include "sdk/core/ConfigAsset.h"

namespace Kestrix::Bugsnag {

// The app's keys at Bugsnag for each platform and build type, and the percentage of devices that send reports.
struct BugsnagConfig : ConfigAsset<BugsnagConfig> {
  std::string GetApiKeyForPlatform(Engine::Platform platform, bool isProductionMode) const;  // "" if it has none
  int32_t GetReportPercentageForPlatform(Engine::Platform platform) const;
  int32_t DynamicConfigCacheTime() const { return _bugsnagDynamicConfigCacheTime; }  // minutes

  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;
  bool Validate() const override { return _configVersion == 1; }

 private:
  struct PlatformSettings {
    Engine::Platform Platform;
    std::string BugsnagConfig::*ProductionKey, BugsnagConfig::*DevelopmentKey;
    int32_t BugsnagConfig::* ReportPercentage;
  };
  static const PlatformSettings _platforms[];
  static const PlatformSettings* Find(Engine::Platform platform);

  int32_t _configVersion = 0;
  std::string _bugsnagProdiOSApiKey, _bugsnagProdAndroidApiKey, _bugsnagProdWebglApiKey, _bugsnagProdAmazonApiKey,
      _bugsnagProdWindowsApiKey, _bugsnagProdMacApiKey;
  std::string _bugsnagDeviOSApiKey, _bugsnagDevAndroidApiKey, _bugsnagDevWebglApiKey, _bugsnagDevAmazonApiKey,
      _bugsnagDevWindowsApiKey, _bugsnagDevMacApiKey;
  int32_t _bugsnagDynamicConfigCacheTime = 720;
  int32_t _reportPercentageForIos = 100, _reportPercentageForAndroid = 100, _reportPercentageForStandalone = 100,
          _reportPercentageForWebGL = 100;
  DESCRIBED(BugsnagConfig)
};

}  // namespace Kestrix::Bugsnag
