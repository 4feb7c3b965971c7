#include "source/Game/Account/LoginStates.h"

#include "client/QuibPlatformFacade.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "protocol/external_login.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Game/Account/AccountService.h"
#include "source/Game/Account/DeviceService.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib::Account {
namespace {

using enum EAccountState;

AccountSystem& System() { return AccountSystem::Instance(); }

AccountDataProvider* Storage() {  // null while the locator is being reset
  auto storage = Glidan::ServiceFactory::Instance().SafeResolve<ClientDataStorage>();
  return storage ? &storage->AccountDataProvider : nullptr;
}

// Waits for the data about the device. If that takes too long, the login goes on without it.
Engine::Routine WaitForDevice() {
  constexpr float maxSeconds = 5;
  auto device = Glidan::ServiceFactory::Instance().Resolve<DeviceService>();
  for (float waited = 0; waited < maxSeconds; waited += Engine::Time::Delta()) {
    if (!device || device->Initialized()) co_return;
    co_await Engine::NextFrame();
  }
}

class StateValidateToken : public BaseState {
 public:
  StateValidateToken() : BaseState(ValidateToken) {}

  Engine::Routine OnEnterState(EEvents) override {
    AccountDataProvider* storage = Storage();
    if (!storage) co_return TriggerEvent(EEvents::Failure);
    System().UseAccount(storage->GetLogin());
    const std::string token = storage->GetAccessToken();
    const bool isKnown = System().AccountData && !System().AccountData->Owner.empty();
    // The name isn't stored in the same file as the token. If the game was killed before both were written, a login
    // gets the name.
    if (token.empty() || !isKnown || !storage->GetPlayerInfo()) co_return TriggerEvent(EEvents::Failure);
    co_await WaitForDevice();
    AccountService::Instance().CheckValidAccessToken(
        System().AccountData->Owner,
        Engine::Bind(this, [this, token](bool isValid) { isValid ? UseToken(token) : TriggerEvent(EEvents::Failure); }),
        Engine::Bind(this, [this] { TriggerEvent(EEvents::Failure); }));
  }

 private:
  void UseToken(const std::string& token) const {
    if (!IsCurrent()) return;
    if (auto* storage = Storage()) System().PlayerInfo = storage->GetPlayerInfo();
    Client::QuibPlatformFacade::Instance().SetAccessToken(token);
    TriggerEvent(EEvents::Success);
  }
};

class StateLoadCredentials : public BaseState {
 public:
  StateLoadCredentials() : BaseState(LoadCredentials) {}
  Engine::Routine OnEnterState(EEvents) override {
    TriggerEvent(System().AccountData ? EEvents::Success : EEvents::Failure);
    co_return;
  }
};

class StateCheckSocial : public BaseState {
 public:
  StateCheckSocial() : BaseState(CheckSocial) {}

  Engine::Routine OnEnterState(EEvents) override {
    ISocialProfile& profile = System().SocialProfile();
    if (profile.IsAuthenticated()) co_return HandleResult(ESocialProfileAuthenticationResult::Success);
    const auto listener = Engine::Bind<&StateCheckSocial::HandleResult>(this);
    profile.OnAuthenticationResult().Remove(listener);  // one may be left from before a reset
    profile.OnAuthenticationResult().Add(listener);
    // If a sign-in is in progress, waits for its result, so that a player with an account doesn't get a second one.
    const bool isSigningIn = profile.ConnectionState() == ESocialConnectionState::Authenticating;
    if (!isSigningIn) profile.Init();
  }

 private:
  void HandleResult(ESocialProfileAuthenticationResult result) {
    System().SocialProfile().OnAuthenticationResult().Remove(Engine::Bind<&StateCheckSocial::HandleResult>(this));
    TriggerEvent(result == ESocialProfileAuthenticationResult::Success ? EEvents::Success : EEvents::Failure);
  }
};

class StateLogin : public BaseState {
 public:
  explicit StateLogin(EAccountState state = EAccountState::Login) : BaseState(state) {}

  Engine::Routine OnEnterState(EEvents) override {
    co_await WaitForDevice();
    Login();
  }

 protected:
  virtual void Login() {
    AccountService::Instance().Login(System().AccountData, Engine::Bind<&StateLogin::OnLoginSuccess>(this),
                                     Engine::Bind<&StateLogin::OnLoginFailed>(this));
  }

  void OnLoginSuccess(const std::optional<LoginData>& login, const std::optional<PlayerInfo>& playerInfo,
                      const std::string& token) {
    System().SaveLogin(login, token, playerInfo, false);
    QuibDebug::Log("[Login] Logged as " + System().Owner());
    TriggerEvent(EEvents::Success);
  }

  // Returns true if the error needn't be shown, because the login is retried. A refusal by the server is shown.
  bool OnLoginFailed(const Client::ErrorResponse& error) {
    bool isRefusal = error.IsRefusal();
    bool isBan = isRefusal && ServiceErrorFactory::IsPlayerOrDeviceBanError(error.customError->Type);
    TriggerEvent(isBan ? EEvents::Ban : EEvents::Failure);
    return !isRefusal;
  }
};

class StateSocialLogin : public StateLogin {
 public:
  StateSocialLogin() : StateLogin(SocialLogin) {}

 protected:
  void Login() override {
    System().SocialProfile().GenerateNewAccessToken(
        Engine::Bind(this, [this](const std::string&) { LoginWithProfile(); }));
  }

 private:
  void LoginWithProfile() {
    if (!IsCurrent()) return;
    AccountService::Instance().SocialLogin(
        Client::TExternalProvider::GOOGLE_PLAY,
        System().SocialProfile().GetSocialCredentials().value_or(SocialCredentials()),
        Engine::Bind<&StateSocialLogin::OnLoginSuccess>(this), Engine::Bind<&StateSocialLogin::OnLoginFailed>(this));
  }
};

class StateConnected : public BaseState {
 public:
  StateConnected() : BaseState(Connected) {}
  Engine::Routine OnEnterState(EEvents) override {
    if (!_game) _player.clear();
    _game = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>();
    const std::string before = _player;
    if (!System().OwnId().empty()) _player = System().OwnId();
    // What the game shows and still has to send belongs to the previous player.
    if (!before.empty() && _player != before) co_return _game->ResetGame();
    Morvent::MessageRouter::RaiseMessage(ConnectionEstablished());
  }

 private:
  Engine::Ref<QuibSceneManager> _game;  // null after a reset of the game
  std::string _player;                  // the last player with a known id, even if the login isn't stored
};

class StateTokenExpired : public BaseState {
 public:
  StateTokenExpired() : BaseState(TokenExpired) {}
  Engine::Routine OnEnterState(EEvents) override {
    if (auto* storage = Storage()) storage->DeleteAccessToken();
    TriggerEvent(EEvents::Reset);
    co_return;
  }
};

struct Transition {
  EAccountState From;
  EEvents Event;
  EAccountState To;
};
constexpr Transition _transitions[] = {
    {ValidateToken, EEvents::Success, Connected},
    {ValidateToken, EEvents::Failure, LoadCredentials},
    {LoadCredentials, EEvents::Success, Login},
    {LoadCredentials, EEvents::Failure, CheckSocial},
    {CheckSocial, EEvents::Success, SocialLogin},
    {CheckSocial, EEvents::Failure, Login},
    {Login, EEvents::Success, Connected},
    {Login, EEvents::Failure, LoginFailed},
    {Login, EEvents::Ban, Banned},
    {LoginFailed, EEvents::TryAgain, Login},
    {SocialLogin, EEvents::Success, Connected},
    {SocialLogin, EEvents::Failure, SocialLoginFailed},
    {SocialLogin, EEvents::Ban, Banned},
    {SocialLoginFailed, EEvents::TryAgain, SocialLogin},
    {Connected, EEvents::Timeout, LoadCredentials},
    {Connected, EEvents::Ban, Banned},
    {Connected, EEvents::TokenTimeout, TokenExpired},
    {TokenExpired, EEvents::Reset, ValidateToken},
};
constexpr EAccountState _resetStates[] = {ValidateToken, LoadCredentials, CheckSocial,       Login,
                                          LoginFailed,   SocialLogin,     SocialLoginFailed, Connected};

}  // namespace

Engine::Owned<StateMachine> MakeLoginMachine() {
  auto machine = Engine::MakeOwned<StateMachine>(Uninitialized);
  machine->RegisterState(Engine::MakeOwned<StateValidateToken>());
  machine->RegisterState(Engine::MakeOwned<StateLoadCredentials>());
  machine->RegisterState(Engine::MakeOwned<StateCheckSocial>());
  machine->RegisterState(Engine::MakeOwned<StateLogin>());
  machine->RegisterState(Engine::MakeOwned<StateSocialLogin>());
  machine->RegisterState(Engine::MakeOwned<StateConnected>());
  machine->RegisterState(Engine::MakeOwned<StateTokenExpired>());
  for (EAccountState idle : {LoginFailed, SocialLoginFailed, Banned}) {
    machine->RegisterState(Engine::MakeOwned<BaseState>(idle));
  }
  for (const auto& [from, event, to] : _transitions) machine->RegisterTransition(from, event, to);
  for (EAccountState state : _resetStates) machine->RegisterTransition(state, EEvents::Reset, Uninitialized);
  return machine;
}

}  // namespace Quib::Account
