#include "source/Game/Account/AccountSystem.h"

#include "engine/core/Error.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/external_login.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Game/Account/AccountService.h"
#include "source/Game/Account/AppleSignInService.h"
#include "source/Game/Account/FacebookService.h"
#include "source/Game/Account/KestrixIdService.h"
#include "source/Game/Account/LoginStates.h"
#include "source/Game/Account/SocialProfileGooglePlay.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

using Account::EEvents;
using Client::TExternalProvider;

static const QuibSceneManager::ResetStep _reset(7, [] { AccountSystem::Instance().Reset(); });

static AccountDataProvider& Storage() {
  return Glidan::ServiceFactory::Instance().Resolve<ClientDataStorage>()->AccountDataProvider;
}

AccountSystem::AccountSystem()
    : _fsm(Account::MakeLoginMachine()), _socialProfile(Engine::MakeOwned<SocialProfileGooglePlay>()) {}
AccountSystem::~AccountSystem() = default;

// ---- The login

EAccountState AccountSystem::State() const { return _fsm->CurrentState(); }

void AccountSystem::Login() {
  if (!_service) Reset();  // the service from before a reset is gone, and so are the responses to its login
  _service = AccountService::Instance();
  if (!_fsm->Start(EAccountState::ValidateToken)) _fsm->TriggerEvent(EEvents::TryAgain);
}

void AccountSystem::RefreshToken() {
  Storage().DeleteAccessToken();
  _fsm->TriggerEvent(EEvents::TokenTimeout);
}

void AccountSystem::Reset() {
  _tutorialOwner.reset();
  _fsm->TriggerEvent(EEvents::Reset);
}

void AccountSystem::UseAccount(const std::optional<LoginData>& login) {
  AccountData = login;
  auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (login && reporter) reporter->SetCustomData("USER", "PlayerID", login->Owner);
}

// If the server leaves out parts of the player's own login, keeps the known ones.
static std::optional<LoginData> Completed(std::optional<LoginData> received, const std::optional<LoginData>& known) {
  if (!received) return known;
  if (!known || received->Owner != known->Owner) return received;
  if (received->Login.empty()) received->Login = known->Login;
  if (received->Password.empty()) received->Password = known->Password;
  return received;
}

// Only a complete login can be used to log in again, so an incomplete one is valid only while the game runs. It is
// stored only if no login is stored yet, to know later whose lessons, teams and counters are on the device.
void AccountSystem::SaveLogin(const std::optional<LoginData>& login, const std::string& token,
                              const std::optional<Quib::PlayerInfo>& playerInfo, bool needsRestart) {
  UseAccount(Completed(login, AccountData));
  const bool isStored = AccountData && AccountData->IsWhole();
  if (isStored || (!OwnId().empty() && !Storage().GetLogin())) Storage().SaveLogin(*AccountData);
  if (isStored && playerInfo) Storage().SavePlayerInfo(*playerInfo);
  PlayerInfo = isStored ? Storage().GetPlayerInfo() : playerInfo;
  if (isStored && !token.empty()) {
    Storage().SaveAccessToken(token);
  } else {
    Storage().DeleteAccessToken();
  }
  if (needsRestart) Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
}

// ---- The player

std::string AccountSystem::Owner() const { return _tutorialOwner ? *_tutorialOwner : OwnId(); }

void AccountSystem::UpdatePlayerName(const std::string& name) {
  if (!PlayerInfo) return;
  PlayerInfo->Name = name;
  Storage().SavePlayerInfo(*PlayerInfo);
}

void AccountSystem::ChangePlayerName(const std::string& name, Done callback) {
  AccountService::Instance().ChangePlayerName(name, [name, callback](bool isSuccess) {
    if (isSuccess) Instance().UpdatePlayerName(name);
    callback(isSuccess);
  });
}

// ---- Accounts at other providers

ISocialProfile& AccountSystem::SocialProfile() { return *_socialProfile; }

void AccountSystem::GetSocialConnections(const std::string& owner,
                                         Engine::Callback<void(const SocialConnections&)> onComplete) {
  AccountService::Instance().GetSocialConnections(owner, onComplete, [onComplete] { onComplete({}); });
}

void AccountSystem::BindGooglePlayGames(bool force, BindHandler callback) {
  _socialProfile->GenerateNewAccessToken([force, callback](const std::string& token) {
    ISocialProfile& profile = Instance().SocialProfile();
    auto credentials = token.empty() ? std::nullopt : profile.GetSocialCredentials();
    if (!credentials) return callback(false, {}, {}, {});
    AccountService::Instance().RequestBindExternal(force, *credentials, TExternalProvider::GOOGLE_PLAY,
                                                   profile.ProfileInfo(), callback);
  });
}

void AccountSystem::UnbindGooglePlayGames(Done callback) {
  _socialProfile->GenerateNewAccessToken([callback](const std::string& token) {
    auto credentials = token.empty() ? std::nullopt : Instance().SocialProfile().GetSocialCredentials();
    if (!credentials) return callback(false);
    AccountService::Instance().Unbind(TExternalProvider::GOOGLE_PLAY, *credentials, callback);
  });
}

void AccountSystem::BindGameCenter(bool force, BindHandler callback) {
  const auto credentials = _socialProfile->GetSocialCredentials();
  if (!credentials) return callback(false, {}, {}, {});
  AccountService::Instance().RequestBindExternal(force, *credentials, TExternalProvider::APPLE_GAME_CENTER,
                                                 _socialProfile->ProfileInfo(), std::move(callback));
}
void AccountSystem::UnbindGameCenter(Done callback) {
  const auto credentials = _socialProfile->GetSocialCredentials();
  if (!credentials) return callback(false);
  AccountService::Instance().Unbind(TExternalProvider::APPLE_GAME_CENTER, *credentials, std::move(callback));
}

// Links the account to which the player has just signed in. Without a profile the sign-in was cancelled or has failed.
static AccountSystem::ProfileHandler BindTo(TExternalProvider provider, bool force,
                                            AccountSystem::BindHandler callback) {
  return [=](const std::optional<ExternalProfileInfo>& profile) {
    if (!profile) return callback(false, {}, {}, {});
    using enum Client::TExternalProviderParameters;
    SocialCredentials parameters{{EXTERNAL_VALIDATION_TOKEN, profile->AccessToken}};
    if (provider == TExternalProvider::FACEBOOK) parameters[EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER] = profile->UserId;
    AccountService::Instance().RequestBindExternal(force, parameters, provider, *profile, callback);
  };
}

void AccountSystem::BindKestrixId(bool force, BindHandler callback) {
  KestrixIdService::Login(BindTo(TExternalProvider::KESTRIX_ID, force, std::move(callback)), false);
}
void AccountSystem::UnbindKestrixId(const ExternalProfileInfo& profile, Done callback) {
  AccountService::Instance().RequestUnbindExternal(TExternalProvider::KESTRIX_ID, profile, std::move(callback));
}
bool AccountSystem::IsKestrixIdSignedIn() const { return KestrixIdService::IsKestrixIdSignedIn(); }
void AccountSystem::GetKestrixIdCredentials(bool forceLogin, ProfileHandler onComplete) {
  KestrixIdService::LoadKestrixIdCredentials(forceLogin, std::move(onComplete));
}

void AccountSystem::BindFacebook(bool force, BindHandler callback) {
  auto bind = BindTo(TExternalProvider::FACEBOOK, force, std::move(callback));
  auto facebook = FacebookService::Instance();
  force ? facebook->LoadFacebookCredentials(true, bind) : facebook->Login(bind);
}
void AccountSystem::UnbindFacebook(const ExternalProfileInfo& profile, Done callback) {
  AccountService::Instance().RequestUnbindExternal(TExternalProvider::FACEBOOK, profile, std::move(callback));
}
bool AccountSystem::IsFacebookSignedIn() const { return FacebookService::IsFacebookSignedIn(); }
void AccountSystem::GetFacebookCredentials(bool allowLogin, ProfileHandler onComplete) {
  FacebookService::Instance()->LoadFacebookCredentials(allowLogin, std::move(onComplete));
}

bool AccountSystem::IsAppleSignedIn() const { return AppleSignInService::IsAppleSignedIn(); }

}  // namespace Quib
