#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix::HelpshiftX {

// The values of Android's constants.
ENUM(AndroidScreenOrientation, ScreenOrientationUnspecified = -1, ScreenOrientationLandscape = 0,
     ScreenOrientationPortrait = 1, ScreenOrientationReverseLandscape = 8, ScreenOrientationReversePortrait = 9);

// The app's identification at Helpshift, and settings of its pages.
struct HelpshiftConfig : ConfigAsset<HelpshiftConfig> {
  const std::string& HelpshiftDomain() const { return _helpshiftDomain; }
  const std::string& HelpshiftAndroidAppId() const {
    return _helpshiftAndroidAppId.empty() ? _helpshiftAppId : _helpshiftAndroidAppId;
  }
  const std::string& HelpshiftWebAppId() const { return _helpshiftWebAppId; }
  const std::string& HelpshiftProductName() const { return _helpshiftProductName; }
  bool EnableLogging() const { return _enableLogging; }
  bool EnableInAppNotification() const { return _enableInAppNotification; }
  bool EnableUserVerification() const { return _enableUserVerification; }
  bool EnableFullPrivacy() const { return _enableFullPrivacy; }
  HelpshiftX::AndroidScreenOrientation AndroidScreenOrientation() const { return _androidScreenOrientation; }
  // Hosts for pages in a browser: the publisher's own, and Helpshift's for a build without a domain.
  const std::string& KestrixSupportHost() const { return _kestrixSupportHost; }
  const std::string& DefaultDomain() const { return _defaultDomain; }

  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;

 private:
  std::string _helpshiftApiKey, _helpshiftDomain, _helpshiftAppId, _helpshiftiOSAppId, _helpshiftAndroidAppId,
      _helpshiftWebAppId, _helpshiftProductName;
  bool _enableLogging = false, _enableInAppNotification = true, _enableUserVerification = false,
       _enableFullPrivacy = false;
  HelpshiftX::AndroidScreenOrientation _androidScreenOrientation =
      HelpshiftX::AndroidScreenOrientation::ScreenOrientationUnspecified;
  std::string _kestrixSupportHost, _defaultDomain;
  DESCRIBED(HelpshiftConfig)
};

}  // namespace Kestrix::HelpshiftX
