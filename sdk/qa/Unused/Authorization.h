#pragma once

#include "engine/core/Error.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Pandrel {

struct HttpRequestError : Engine::Error {
  using Error::Error;
};

struct IGenericAuth : Engine::Object {
  virtual bool IsLoggedIn() = 0;
  virtual bool IsLoggedInSuccessful() = 0;   // true if there is a token, even if it has expired
  virtual std::string GetAccessToken() = 0;  // "" if there is none
  virtual Engine::Routine LogIn() = 0;       // ends when the browser has returned; the token arrives later
  virtual void LogOut() = 0;
  virtual void Update() = 0;
};

// The single instance of a sign-in method.
template <std::derived_from<IGenericAuth> T>
struct AuthFacade {
  static bool IsLoggedIn() { return Instance().IsLoggedIn(); }
  static bool IsLoggedInSuccessful() { return Instance().IsLoggedInSuccessful(); }
  static std::string GetAccessToken() { return Instance().GetAccessToken(); }
  static Engine::Routine LogIn() { return Instance().LogIn(); }
  static void LogOut() { Instance().LogOut(); }
  static void Update() { Instance().Update(); }

 private:
  static T& Instance() { return KestrixServiceFactory::GetService<T>(); }
};

// A tester's authorisation for the QA service. On a test farm no one signs in: the build's own token is used.
struct AuthorizationHandler : Engine::Component {
  static constexpr int32_t TimeOutTime = 120'000;
  static constexpr const char *CannotLogInTimeoutReachedString = "Cannot log in, timeout reached",
                              *YourSessionHasExpiredString = "Your session has expired, please try again";

  static bool IsLoggedIn();
  static Engine::Routine LogIn();  // throws HttpRequestError if no token was received
  static void LogOut();
  static std::string GetAccessToken();  // throws HttpRequestError if no one is signed in
  void HandleFrame() override;
  DESCRIBED(AuthorizationHandler)
};

}  // namespace Kestrix::Pandrel
