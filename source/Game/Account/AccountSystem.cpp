#include "source/Game/Account/AccountSystem.h"

#include "engine/core/Error.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/external_login.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Game/Account/AccountService.h"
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

void AccountSystem::SaveLogin(const std::optional<LoginData>& login, const std::string& token,
                              const std::optional<Quib::PlayerInfo>& playerInfo, bool needsRestart) {
  AccountData = login;
  PlayerInfo = playerInfo;
  if (login) Storage().SaveLogin(*login);
  if (playerInfo) Storage().SavePlayerInfo(*playerInfo);
  if (token.empty()) {
    Storage().DeleteAccessToken();
  } else {
    Storage().SaveAccessToken(token);
  }
  if (needsRestart) Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->ResetGame();
}

// ---- The player

std::string AccountSystem::Owner() const {
  if (_tutorialOwner) return *_tutorialOwner;
  return AccountData ? AccountData->Owner : "";
}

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

// ---- His accounts elsewhere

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

void AccountSystem::BindGameCenter(bool, BindHandler) { Engine::NotBuilt("AccountSystem::BindGameCenter"); }
void AccountSystem::UnbindGameCenter(Done) { Engine::NotBuilt("AccountSystem::UnbindGameCenter"); }
void AccountSystem::BindKestrixId(bool, BindHandler) { Engine::NotBuilt("AccountSystem::BindKestrixId"); }
void AccountSystem::UnbindKestrixId(const ExternalProfileInfo&, Done) {
  Engine::NotBuilt("AccountSystem::UnbindKestrixId");
}
bool AccountSystem::IsKestrixIdSignedIn() const { Engine::NotBuilt("AccountSystem::IsKestrixIdSignedIn"); }
void AccountSystem::GetKestrixIdCredentials(bool, ProfileHandler) {
  Engine::NotBuilt("AccountSystem::GetKestrixIdCredentials");
}
void AccountSystem::BindFacebook(bool, BindHandler) { Engine::NotBuilt("AccountSystem::BindFacebook"); }
void AccountSystem::UnbindFacebook(const ExternalProfileInfo&, Done) {
  Engine::NotBuilt("AccountSystem::UnbindFacebook");
}
bool AccountSystem::IsFacebookSignedIn() const { Engine::NotBuilt("AccountSystem::IsFacebookSignedIn"); }
void AccountSystem::GetFacebookCredentials(bool, ProfileHandler) {
  Engine::NotBuilt("AccountSystem::GetFacebookCredentials");
}
bool AccountSystem::IsAppleSignedIn() const { Engine::NotBuilt("AccountSystem::IsAppleSignedIn"); }

}  // namespace Quib
