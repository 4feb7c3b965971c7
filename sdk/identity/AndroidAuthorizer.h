#pragma once

#include "sdk/identity/OidcAuthorizer.h"

namespace Kestrix::Identity {

// The page leads back into the app by a link of the app's own scheme. One login in the whole app waits for it.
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

// Shows the page in a tab of the browser above the app.
class AndroidAuthorizer : public DeepLinkAuthorizer {
 protected:
  bool PresentUrlToUser(const std::string& url) override;
};

}  // namespace Kestrix::Identity
