#pragma once

#include "engine/core/Routine.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/identity/HttpParser.h"

namespace Kestrix::Identity {

struct AuthResult {
  bool Success = false;
  std::string Error, IdToken, AccessToken;
  std::string ToText() const;  // without the tokens
};

struct NativeAuthError {
  int64_t NativeErrorCode = 0;
  std::string NativeLocalizedErrorDescription;
};

// Signs the player in to an account of the publisher, in the browser: opens the page, receives the code that it
// returns, and exchanges it for tokens. Derived classes determine how the page is shown and how its response arrives.
class OidcAuthorizer : public AbstractServiceBehaviour {
 public:
  using ResultHandler = Engine::Callback<void(const AuthResult&)>;

  // Waits while the player is on the page; returning without a response cancels the login. If another login starts, the
  // first one never calls its handler.
  void Login(ResultHandler resultHandler, bool forceNewSession);
  void Logout(const std::string& idToken = "", Engine::Callback<void()> onComplete = {});  // "": uses the stored token
  bool IsLoggingIn() const { return _isLoggingIn; }
  bool IsLoggingOut() const { return _isLoggingOut; }
  bool IsHeadless = false;  // doesn't open the page, so something else has to; AndroidAuthorizer always opens it

  void HandleLoginRequest(const QueryMembers& query);  // called with the page's response
  void HandleLogoutRequest();
  void HandleNativeAuthError(const NativeAuthError& error);
  Engine::Event<const NativeAuthError&> OnNativeAuthenticationError;

  int32_t Priority() const override { return 0; }
  void OnApplicationFocus(bool hasFocus) override { HandlePresence(hasFocus); }
  void OnApplicationPause(bool paused) override { HandlePresence(!paused); }

 protected:
  virtual void Reset() { Engine::Routines::Stop(_running); }  // stops waiting
  virtual Engine::Routine PrepareToPresentLoginUrl() { co_return; }
  virtual Engine::Routine PrepareToPresentLogoutUrl() { co_return; }
  virtual std::string GetLoginRedirectUri() = 0;
  virtual std::string GetLogoutRedirectUrl() = 0;
  virtual bool PresentLoginUrlToUser(const std::string& url) { return PresentUrlToUser(url); }
  virtual bool PresentUrlToUser(const std::string& url);  // false: it can't be shown

 private:
  Engine::Routine RunLogin(bool forceNewSession);
  Engine::Routine RunLogout(std::string idToken, Engine::Callback<void()> onComplete);
  Engine::Routine AwaitPlayer();
  void HandlePresence(bool isInGame);
  void Restart();
  std::string LoginUrl(bool forceNewSession) const;
  std::string GetLogoutUrl(const std::string& idToken, const std::string& redirectUrl) const;  // "": not configured
  void FinishLogin(const AuthResult& result);

  std::string _state;  // of the current login; a response with another state is rejected
  std::string _redirectUri;
  ResultHandler _resultHandler;
  bool _isLoggingIn = false, _isLoggingOut = false;
  bool _isInGame = true, _hasLeft = false;  // whether the player is in the game, and has left it since the login began
  Engine::RoutineHandle _running;
};

}  // namespace Kestrix::Identity
