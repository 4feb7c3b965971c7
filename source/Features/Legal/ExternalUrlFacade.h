#pragma once

#include "source/Common/Util/ExternalUrlsConfiguration.h"

namespace Quib {

// Opens pages outside the game in the browser.
class ExternalUrlFacade : public Engine::Object {
 public:
  ExternalUrlFacade();
  void OpenTermsOfAndConditions() const;
  void OpenPrivacyPolicy() const;
  void OpenPlatformStore() const;
  void OpenFacebook() const;
  void OpenDiscord() const;
  void OpenInstagram() const;
  void OpenWebPortal() const;
  void OpenDeleteAccountForm() const;

 private:
  Engine::Ref<ExternalUrlsConfiguration> _externalUrlsConfiguration;
};

}  // namespace Quib
