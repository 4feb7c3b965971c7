#pragma once

#include "sdk/customersupport/CustomerSupportPackage.h"
#include "sdk/helpshiftx/HelpshiftConfig.h"

namespace Kestrix::HelpshiftX {

// Manages the player's login to the customer support. If players have to be verified, it requests a token from the game
// first.
class HelpshiftAuthHandler : public Engine::Object {
 public:
  using TokenProvider = CustomerSupport::ICustomerSupportApi::TokenProvider;
  struct UserAuthData {
    std::string UserId, UserEmail, UserName, UserAuthToken;
  };

  explicit HelpshiftAuthHandler(const HelpshiftConfig& config) : _config(config) {}
  void Login(const std::string& userId);
  void AddUserInfo(const std::string& userName, const std::string& userEmail);  // logs the player in again
  void Logout();
  void SetOnAuthTokenRequested(TokenProvider provider);
  UserAuthData LoggedIn() const { return _loggedIn.value_or(UserAuthData()); }  // empty texts if no one is logged in
  std::string UserId() const { return LoggedIn().UserId; }

  Engine::Callback<void(const UserAuthData&)> DedicatedLoginAction;
  Engine::Callback<void()> DedicatedLogoutAction;

 private:
  using Pending = std::shared_ptr<const UserAuthData>;

  void AttemptLogin(UserAuthData user);
  void RequestToken();
  void HandleToken(const Pending& request, const std::string& token);
  void ExecuteLogin(UserAuthData user);

  const HelpshiftConfig& _config;
  TokenProvider _onAuthTokenRequested;
  Pending _pending;  // the player whose token has been requested
  std::optional<UserAuthData> _loggedIn;
};

}  // namespace Kestrix::HelpshiftX
