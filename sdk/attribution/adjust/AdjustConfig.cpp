#include "sdk/attribution/adjust/AdjustConfig.h"

namespace Kestrix::Attribution {

DESCRIBE(AdjustConfig, Engine::DataAsset, _adjustEnvironment, _adjustAppTokeniOS, _adjustAppTokenAndroid,
         _adjustAppTokenAmazonAndroid, _adjustAppTokenFlexionAndroid, _adjustSetPropsTokeniOS, _adjustSetUserIdTokeniOS,
         _adjustSetPropsTokenAndroid, _adjustSetUserIdTokenAndroid, _adjustSetPropsTokenAmazonAndroid,
         _adjustSetUserIdTokenAmazonAndroid, _adjustSetPropsTokenFlexionAndroid, _adjustSetUserIdTokenFlexionAndroid);

bool AdjustConfig::IsValid() const {
  return !_adjustAppTokenAndroid.empty() && !_adjustSetPropsTokenAndroid.empty() &&
         !_adjustSetUserIdTokenAndroid.empty();
}

void AdjustConfig::Load(const std::string&, const Engine::Any& appConfigJson) {
  auto read = [&](const std::string& key) { return Engine::FromAny<std::string>(appConfigJson["Adjust" + key]); };
  _adjustEnvironment = read("Environment");
  _adjustAppTokeniOS = read("IosAppToken");
  _adjustSetPropsTokeniOS = read("IosSetPropsToken");
  _adjustSetUserIdTokeniOS = read("IosSetUserIdToken");
  _adjustAppTokenAndroid = read("AndroidAppToken");
  _adjustSetPropsTokenAndroid = read("AndroidSetPropsToken");
  _adjustSetUserIdTokenAndroid = read("AndroidSetUserIdToken");
  _adjustAppTokenAmazonAndroid = read("AmazonAndroidAppToken");
  _adjustSetPropsTokenAmazonAndroid = read("AmazonAndroidSetPropsToken");
  _adjustSetUserIdTokenAmazonAndroid = read("AmazonAndroidSetUserIdToken");
  _adjustAppTokenFlexionAndroid = read("FlexionAndroidAppToken");
  _adjustSetPropsTokenFlexionAndroid = read("FlexionAndroidSetPropsToken");
  _adjustSetUserIdTokenFlexionAndroid = read("FlexionAndroidSetUserIdToken");
}

bool AdjustConfig::Validate() const {
  auto isWhole = [](const std::string& app, const std::string& setProps, const std::string& setUserId) {
    return app.empty() || (!setProps.empty() && !setUserId.empty());
  };
  return isWhole(_adjustAppTokeniOS, _adjustSetPropsTokeniOS, _adjustSetUserIdTokeniOS) &&
         isWhole(_adjustAppTokenAndroid, _adjustSetPropsTokenAndroid, _adjustSetUserIdTokenAndroid) &&
         isWhole(_adjustAppTokenAmazonAndroid, _adjustSetPropsTokenAmazonAndroid, _adjustSetUserIdTokenAmazonAndroid) &&
         isWhole(_adjustAppTokenFlexionAndroid, _adjustSetPropsTokenFlexionAndroid,
                 _adjustSetUserIdTokenFlexionAndroid);
}

}  // namespace Kestrix::Attribution
