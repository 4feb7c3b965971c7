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
  virtual bool IsLoggedInSuccessful() = 0;   // a token is held, whether or not it still holds
  virtual std::string GetAccessToken() = 0;  // "": none
  virtual Engine::Routine LogIn() = 0;       // ends when the browser has come back; the token follows
  virtual void LogOut() = 0;
  virtual void Update() = 0;
};

// The one way of signing in of its class.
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

// A tester's right to use the QA service. On a test farm nobody signs in: there the build's own token holds.
struct AuthorizationHandler : Engine::Component {
  static constexpr int32_t TimeOutTime = 120'000;
  static constexpr const char *CannotLogInTimeoutReachedString = "Cannot log in, timeout reached",
                              *YourSessionHasExpiredString = "Your session has expired, please try again";

  static bool IsLoggedIn();
  static Engine::Routine LogIn();  // HttpRequestError when no token has come
  static void LogOut();
  static std::string GetAccessToken();  // HttpRequestError when nobody is signed in
  void HandleFrame() override;
  DESCRIBED(AuthorizationHandler)
};

}  // namespace Kestrix::Pandrel
