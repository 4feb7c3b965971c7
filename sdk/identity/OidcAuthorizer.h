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

// Signs the player in to an account with the publisher, in the browser: opens the page, takes the code that it sends
// back, has it exchanged for tokens. Derived classes say how the page is shown and how its answer comes back.
class OidcAuthorizer : public AbstractServiceBehaviour {
 public:
  using ResultHandler = Engine::Callback<void(const AuthResult&)>;

  // Waits as long as the player is on the page; whoever comes back without an answer has given up. A login that is
  // followed by another one is never answered.
  void Login(ResultHandler resultHandler, bool forceNewSession);
  void Logout(const std::string& idToken = "", Engine::Callback<void()> onComplete = {});  // "": the stored one
  bool IsLoggingIn() const { return _isLoggingIn; }
  bool IsLoggingOut() const { return _isLoggingOut; }
  bool IsHeadless = false;  // opens no browser: somebody else goes to the page

  void HandleLoginRequest(const QueryMembers& query);  // what the page has sent back
  void HandleLogoutRequest();
  void HandleNativeAuthError(const NativeAuthError& error);
  Engine::Event<const NativeAuthError&> OnNativeAuthenticationError;

  int32_t Priority() const override { return 0; }
  void OnApplicationFocus(bool hasFocus) override { HandlePresence(hasFocus); }
  void OnApplicationPause(bool paused) override { HandlePresence(!paused); }

 protected:
  virtual void Reset() { Engine::Routines::Stop(_running); }  // nobody waits any more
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
  void BeginAnew();
  std::string LoginUrl(bool forceNewSession) const;
  std::string GetLogoutUrl(const std::string& idToken, const std::string& redirectUrl) const;  // "": not configured
  void FinishLogin(const AuthResult& result);

  std::string _state;  // of the login in progress: an answer from the page that names another one is refused
  std::string _redirectUri;
  ResultHandler _resultHandler;
  bool _isLoggingIn = false, _isLoggingOut = false;
  bool _isInGame = true, _hasLeft = false;  // the player, since the page was asked for
  Engine::RoutineHandle _running;
};

}  // namespace Kestrix::Identity
