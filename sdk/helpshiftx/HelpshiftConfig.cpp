#include "sdk/helpshiftx/HelpshiftConfig.h"

namespace Kestrix::HelpshiftX {

DESCRIBE(HelpshiftConfig, Engine::DataAsset, _helpshiftApiKey, _helpshiftDomain, _helpshiftAppId, _helpshiftiOSAppId,
         _helpshiftAndroidAppId, _helpshiftWebAppId, _helpshiftProductName, _enableLogging, _enableInAppNotification,
         _enableUserVerification, _enableFullPrivacy, _androidScreenOrientation, _kestrixSupportHost, _defaultDomain);

// "_helpshiftAppId" is "HelpshiftAppId" in the JSON.
void HelpshiftConfig::Load(const std::string&, const Engine::Any& appConfigJson) {
  for (const Engine::Field* field : OwnType.Fields()) {
    if (!field->Name.starts_with("_helpshift")) continue;
    field->Set(static_cast<Engine::Object*>(this), appConfigJson["H" + std::string(field->Name.substr(2))]);
  }
}

}  // namespace Kestrix::HelpshiftX
