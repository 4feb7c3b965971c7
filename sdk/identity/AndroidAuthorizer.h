#pragma once

#include "sdk/identity/OidcAuthorizer.h"

namespace Kestrix::Identity {

// The login page returns to the app by a link with the app's own scheme. Only one login in the whole app can wait for
// it.
class DeepLinkAuthorizer : public OidcAuthorizer {
 protected:
  void Reset() override;
  Engine::Routine PrepareToPresentLoginUrl() override;
  std::string GetLoginRedirectUri() override;
  std::string GetLogoutRedirectUrl() override;
  void HandleDeepLinkActivated(const std::string& url);

 private:
  static inline Engine::Ref<DeepLinkAuthorizer> _activeAuthorizer;
};

// Shows the page in a browser tab on top of the app.
class AndroidAuthorizer : public DeepLinkAuthorizer {
 protected:
  bool PresentUrlToUser(const std::string& url) override;
};

}  // namespace Kestrix::Identity
