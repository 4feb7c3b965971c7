#include "source/Game/Account/AccountSystem.h"

#include "engine/core/Error.h"

namespace Quib {

std::string AccountSystem::Owner() const {
  if (_tutorialOwner) return *_tutorialOwner;
  return AccountData ? AccountData->Owner : "";
}

EAccountState AccountSystem::State() const { Engine::NotBuilt("AccountSystem::State"); }
void AccountSystem::Login() { Engine::NotBuilt("AccountSystem::Login"); }
void AccountSystem::RefreshToken() { Engine::NotBuilt("AccountSystem::RefreshToken"); }
void AccountSystem::Reset() { Engine::NotBuilt("AccountSystem::Reset"); }
void AccountSystem::SaveLogin(const std::optional<LoginData>&, const std::string&,
                              const std::optional<Quib::PlayerInfo>&, bool) {
  Engine::NotBuilt("AccountSystem::SaveLogin");
}

void AccountSystem::UpdatePlayerName(const std::string&) { Engine::NotBuilt("AccountSystem::UpdatePlayerName"); }
void AccountSystem::ChangePlayerName(const std::string&, Done) { Engine::NotBuilt("AccountSystem::ChangePlayerName"); }

ISocialProfile& AccountSystem::SocialProfile() { Engine::NotBuilt("AccountSystem::SocialProfile"); }
void AccountSystem::GetSocialConnections(const std::string&, Engine::Callback<void(const SocialConnections&)>) {
  Engine::NotBuilt("AccountSystem::GetSocialConnections");
}
void AccountSystem::BindGooglePlayGames(bool, BindHandler) { Engine::NotBuilt("AccountSystem::BindGooglePlayGames"); }
void AccountSystem::UnbindGooglePlayGames(Done) { Engine::NotBuilt("AccountSystem::UnbindGooglePlayGames"); }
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
