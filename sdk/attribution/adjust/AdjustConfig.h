#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix::Attribution {

// The tokens that identify the app to Adjust, for each store: one for the app and one for each of the two events that
// the SDK sends automatically.
struct AdjustConfig : ConfigAsset<AdjustConfig> {
  const std::string& AdjustAppTokenAndroid() const { return _adjustAppTokenAndroid; }
  const std::string& AdjustSetPropsTokenAndroid() const { return _adjustSetPropsTokenAndroid; }
  const std::string& AdjustSetUserIdTokenAndroid() const { return _adjustSetUserIdTokenAndroid; }
  bool IsValid() const;  // true if this build has all tokens

  void Load(const std::string& appConfig, const Engine::Any& appConfigJson) override;
  bool Validate() const override;  // a store has all its tokens, or no app token

 private:
  std::string _adjustEnvironment = "Production";
  std::string _adjustAppTokeniOS, _adjustSetPropsTokeniOS, _adjustSetUserIdTokeniOS;
  std::string _adjustAppTokenAndroid, _adjustSetPropsTokenAndroid, _adjustSetUserIdTokenAndroid;
  std::string _adjustAppTokenAmazonAndroid, _adjustSetPropsTokenAmazonAndroid, _adjustSetUserIdTokenAmazonAndroid;
  std::string _adjustAppTokenFlexionAndroid, _adjustSetPropsTokenFlexionAndroid, _adjustSetUserIdTokenFlexionAndroid;
  DESCRIBED(AdjustConfig)
};

}  // namespace Kestrix::Attribution
