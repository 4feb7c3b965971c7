#pragma once

#include "sdk/qa/Unused/Authorization.h"

namespace Kestrix::Pandrel {

// Signs a tester in with the browser, which passes the token to a page served by the tool itself. The page is
// accessible from this device only.
class TresselOktaOAuth2 : public IGenericAuth {
 public:
  static constexpr const char *TresselAccessTokenString = "TresselAccessToken",  // keys of the stored values
      *TresselExpirationTimeString = "TresselExpirationTime";
  static constexpr float TimeOutToWaitTasks = 60;  // seconds, for each call of the browser

  TresselOktaOAuth2();
  ~TresselOktaOAuth2() override;
  bool IsLoggedIn() override;
  bool IsLoggedInSuccessful() override;
  std::string GetAccessToken() override;
  Engine::Routine LogIn() override;
  void LogOut() override;
  void Update() override;

 private:
  class Listener;
  Engine::Routine AwaitToken(std::shared_ptr<Listener> listener, std::string state);
  void StoreToken(const std::string& body, const std::string& state);
  std::string AccessToken();
  bool AccessTokenHasExpired();

  std::string _accessTokenToBeSaved, _expirationTimeToBeSaved;  // held until the tester signs out
  bool _isSaved = true;
  std::shared_ptr<Listener> _httpListener;
};

}  // namespace Kestrix::Pandrel
