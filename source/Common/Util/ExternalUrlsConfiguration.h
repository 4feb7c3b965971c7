#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// The addresses outside the game, in "data/ExternalUrlsConfiguration".
struct ExternalUrlsConfiguration : Engine::DataAsset {
  std::string TermsOfAndConditions, PrivacyPolicy;
  std::string PlatformStore;  // {0}: the name of the platform
  std::string Facebook, Discord, Instagram, WebPortal, DeleteAccountForm;
  DESCRIBED(ExternalUrlsConfiguration)
};

}  // namespace Quib
