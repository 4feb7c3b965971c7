#include "source/Game/Account/FacebookService.h"

#include "engine/device/Bridge.h"
#include "engine/render/Texture.h"
#include "framework/Locator/ServiceFactory.h"

namespace Quib {

using ProfileHandler = AccountSystem::ProfileHandler;

DESCRIBE(FacebookService, Engine::Component, OnHide);

static const Engine::ValueList _readPermissions{"public_profile", "email"};

// ---- The service

Engine::Ref<FacebookService> FacebookService::Instance() {
  return Glidan::ServiceFactory::Instance().SafeResolve<FacebookService>();
}

void FacebookService::Initialize() {
  auto& locator = Glidan::ServiceFactory::Instance();
  if (locator.HasInstance<FacebookService>()) return;
  static Engine::Ref<Engine::SceneObject> _object;  // stays when the game is reset
  if (!_object) {
    _object = Engine::SceneObject::Create("FacebookService");
    Engine::KeepAcrossScenes(*_object);
  }
  locator.RegisterSingleton<FacebookService>(Engine::Ref<FacebookService>(_object->Require<FacebookService>()));
}

void FacebookService::HandleCreation() {
  auto activate = [](const Engine::Any& = {}) {
    if (Engine::Bridge::Call("Facebook.IsInitialized", {}, false).ToBool())
      Engine::Bridge::Call("Facebook.ActivateApp");
  };
  if (Engine::Bridge::Call("Facebook.IsInitialized", {}, false).ToBool()) return activate();
  Engine::Bridge::Listen("Facebook.HideListener", *this);
  Engine::Bridge::CallAsync("Facebook.Init", {}, activate);
}

void FacebookService::OnHide(bool isGameShown) { Engine::Time::SetScale(isGameShown ? 1 : 0); }

// ---- Signing in

bool FacebookService::IsFacebookSignedIn() { return Engine::Bridge::Call("Facebook.IsLoggedIn", {}, false).ToBool(); }
void FacebookService::Logout() { Engine::Bridge::Call("Facebook.LogOut"); }

static bool IsCancelled(const Engine::Any& result) { return result.IsNone() || result["Cancelled"].ToBool(); }
static bool HasFailed(const Engine::Any& result) { return !result["Error"].ToText().empty(); }

void FacebookService::Login(ProfileHandler onComplete) {
  Engine::Bridge::CallAsync("Facebook.LogInWithReadPermissions", {_readPermissions},
                            Engine::Bind(this, [this, onComplete](Engine::Any result) {
                              const bool isIn = !IsCancelled(result) && !HasFailed(result) && IsFacebookSignedIn();
                              isIn ? LoadProfile(result["AccessToken"], onComplete) : onComplete({});
                            }));
}

void FacebookService::LoadFacebookCredentials(bool shouldLoginIfNotLogged, ProfileHandler onComplete) {
  if (!IsFacebookSignedIn()) {
    if (shouldLoginIfNotLogged) return Login(std::move(onComplete));
    StartRoutine(LogoutLater(std::move(onComplete)));
    return;
  }
  Engine::Bridge::CallAsync("Facebook.RefreshCurrentAccessToken", {},
                            Engine::Bind(this, [this, onComplete](Engine::Any result) {
                              if (IsCancelled(result)) return onComplete({});
                              if (!HasFailed(result) && IsFacebookSignedIn()) {
                                return LoadProfile(result["AccessToken"], onComplete);
                              }
                              Logout();
                              onComplete({});
                            }));
}

Engine::Routine FacebookService::LogoutLater(ProfileHandler onComplete) {
  co_await Engine::Seconds(2);
  Logout();
  onComplete({});
}

// ---- The player's profile

static bool MayReadEmail(const Engine::Any& accessToken) {
  const auto* permissions = accessToken["Permissions"].As<Engine::ValueList>();
  return permissions && std::ranges::find(*permissions, Engine::Any("email")) != permissions->end();
}

static void CallFacebook(const std::string& query, Engine::Callback<void(Engine::Any)> response) {
  Engine::Bridge::CallAsync("Facebook.API", {query, "GET"}, std::move(response));
}

void FacebookService::LoadProfile(const Engine::Any& accessToken, ProfileHandler onComplete) {
  ExternalProfileInfo profile{.ConnectionType = ESocialConnection::FACEBOOK,
                              .UserId = accessToken["UserId"].ToText(),
                              .AccessToken = accessToken["TokenString"].ToText()};
  const bool mayReadEmail = MayReadEmail(accessToken);
  CallFacebook("me/picture?type=square&height=128&width=128", [profile, mayReadEmail, onComplete](Engine::Any picture) {
    CallFacebook("me?fields=name,email", [profile, mayReadEmail, onComplete, picture](Engine::Any facts) mutable {
      if (facts.IsNone() || HasFailed(facts)) {
        Logout();
        return onComplete({});
      }
      profile.Name = facts["name"].ToText();
      if (mayReadEmail) profile.Email = facts["email"].ToText();
      profile.Picture = picture["Texture"].As<Engine::Texture>();
      onComplete(profile);
    });
  });
}

}  // namespace Quib
