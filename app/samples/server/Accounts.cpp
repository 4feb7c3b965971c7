// Logins, including logins with accounts at other providers.
#include "app/samples/server/Accounts.h"

#include <algorithm>

#include "app/samples/server/Answer.h"
#include "app/samples/server/Residents.h"
#include "engine/files/Crypto.h"
#include "protocol/external_accounts.h"
#include "protocol/player_accounts.h"
#include "protocol/values.h"

namespace Quib::Samples {

using namespace Client;

// ---- Players and their tokens

World::World() {
  const auto known = Authored<TLoginV2Response>("player");
  ServerPlayer& player = Players[known.Credentials->Owner];
  player.Id = known.Credentials->Owner;
  player.Login = known.Credentials->Login;
  player.Password = known.Credentials->Password;
  player.Name = known.SocialProfile->PlayerName;
  player.Level = known.SocialProfile->PlayerLevel;
  _freePlayer = &player;
  Settle(*this);
}

ServerPlayer& World::OwnerOf(const std::string& deviceId) {
  // Other players can read this id. It mustn't reveal the device's id, because anyone who sends that is logged in as
  // its player.
  const std::string mark = Engine::Hex(Engine::Digest("sha256", deviceId)).substr(0, 32), id = "player_" + mark;
  if (const auto known = Players.find(id); known != Players.end()) return known->second;
  ServerPlayer& player = Register(id);
  // Derived from the device, so that it stays the same after a restart of the server, which forgets everything. The
  // client may have missed the first response.
  player.Password = Engine::Hex(Engine::Digest("sha256", "password of " + deviceId));
  player.Name = "Player " + mark.substr(0, 4);
  player.Level = _freePlayer->Level;  // as high as that of the sample player, because both own the same items
  return player;
}

ServerPlayer& World::Welcome(const std::string& deviceId) {
  if (IsShared) return OwnerOf(deviceId);
  if (NamedDevices.contains(deviceId)) return Register(deviceId);
  return _freePlayer ? *_freePlayer : Register("player");
}

ServerPlayer& World::Register(const std::string& name) {
  std::string id = name;
  while (Players.contains(id)) id += "'";
  ServerPlayer& player = Players[id];
  player.Id = player.Login = player.Name = id;
  player.Password = Engine::Uuid();
  return player;
}

std::string World::LogIn(const ServerPlayer& player) {
  if (&player == _freePlayer && !IsShared) _freePlayer = nullptr;
  const std::string token = Engine::Uuid();
  Tokens[token] = player.Id;
  return token;
}

static TAccessToken NewToken(World& world, const ServerPlayer& player) {
  TAccessToken token;
  token.Owner = player.Id;
  token.Key = world.LogIn(player);
  return token;
}

template <class Credentials>
static Credentials CredentialsOf(const ServerPlayer& player) {
  Credentials credentials;
  credentials.Owner = player.Id;
  credentials.Login = player.Login;
  credentials.Password = player.Password;
  return credentials;
}

template <class Profile>
static Profile ProfileOf(const ServerPlayer& player) {
  Profile profile;
  profile.PlayerId = player.Id;
  profile.PlayerName = player.Name;
  profile.PlayerLevel = player.Level;
  return profile;
}

static ServerPlayer& Known(World& world, const TCredentials& shown) {
  auto player = world.Players.find(shown.Owner);
  if (player == world.Players.end() || player->second.Login != shown.Login ||
      player->second.Password != shown.Password) {
    Visit::Refuse(TECustomErrorType::ERROR_AUTHENTICATION_UNAUTHORIZED);
  }
  return player->second;
}

static void Login(const TLoginV2Request& asked, TLoginV2Response& told, Visit& visit) {
  World& world = visit.World;
  const bool isForgotten = world.IsShared && !world.Players.contains(asked.Credentials->Owner);
  const ServerPlayer& player =
      asked.Credentials.IsSet() && !isForgotten ? Known(world, asked.Credentials) : world.Welcome(asked.DeviceId);
  told.AccessToken = NewToken(world, player);
  told.Credentials = CredentialsOf<TCredentials>(player);
  told.SocialProfile = ProfileOf<TSocialProfile>(player);
}
static const Answer _login("/authentication/v2/login", &Login, Answer::Anybody);

// Responds whether any token of that player is still valid. The call itself carries no token.
static void CheckToken(const TString& owner, TBoolean& told, Visit& visit) {
  told.Value = std::ranges::any_of(visit.World.Tokens, [&](const auto& token) { return token.second == owner.Value; });
}
static const Answer _checkToken("/authentication/v2/checkAccessTokenExpiration", &CheckToken, Answer::Anybody);

// ---- Accounts at other providers

using ExternalAccount = std::pair<TExternalProvider, std::string>;
struct Bindings {
  std::map<ExternalAccount, std::string> Players;  // by account: the player's id
};

void GiveAccountsTo(World& world, const std::string& playerId) {
  const auto known = world.Players.find(playerId);
  const std::string owner = known == world.Players.end() ? world.Register(playerId).Id : playerId;
  for (auto& [account, player] : world.Of<Bindings>().Players) player = owner;
}

// Returns the account that the request names. The sample server accepts every token.
template <class Request>
static ExternalAccount Proven(const Request& asked) {
  const auto& shown = asked.SocialCredentialsParameters;
  const auto token = shown.find(TExternalProviderParameters::EXTERNAL_VALIDATION_TOKEN);
  if (token == shown.end() || token->second.empty()) {
    Visit::Refuse(TECustomErrorType::ERROR_SOCIAL_INTEGRATION_MISSING_TOKEN);
  }
  const auto id = shown.find(TExternalProviderParameters::EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER);
  return {asked.Provider, id == shown.end() ? token->second : id->second};
}

static void ExternalLogin(const TExternalLoginRequest& asked, TExternalLoginResponse& told, Visit& visit) {
  std::string& bound = visit.World.Of<Bindings>().Players[Proven(asked)];
  if (bound.empty()) bound = visit.World.Welcome(asked.DeviceId).Id;
  const ServerPlayer& player = visit.World.Players.at(bound);
  told.Success = told.Bound = true;
  told.AccessToken = NewToken(visit.World, player);
  told.Credentials = CredentialsOf<External::TCredentials>(player);
  told.SocialProfile = ProfileOf<TPlayerAccountInfo>(player);
}
static const Answer _externalLogin("/authentication/v2/externalLogin", &ExternalLogin, Answer::Anybody);

static void Bind(const TBindExternalAccountRequest& asked, TBindExternalAccountResponse& told, Visit& visit) {
  const ExternalAccount account = Proven(asked);
  std::string& bound = visit.World.Of<Bindings>().Players[account];
  if (bound.empty() || asked.Force) bound = visit.Player().Id;
  const ServerPlayer& player = visit.World.Players.at(bound);
  told.Success = bound == visit.Player().Id;  // false: the account belongs to another player
  told.Credentials = CredentialsOf<External::TCredentials>(player);
  if (account.first == TExternalProvider::KESTRIX_ID) {
    told.Credentials->ExternalCredentials->KestrixIdCredentials->ExternalId = account.second;
  }
  told.SocialProfile = ProfileOf<TPlayerAccountInfo>(player);
}
static const Answer _bind("/externalAuthentication/bind", &Bind);

static void Unbind(const TUnbindExternalAccountRequest& asked, Visit& visit) {
  std::erase_if(visit.World.Of<Bindings>().Players, [&](const auto& binding) {
    return binding.first.first == asked.Provider && binding.second == visit.Player().Id;
  });
}
static const Answer _unbind("/externalAuthentication/unbind", &Unbind);

static TEIntegrationType IntegrationOf(TExternalProvider provider) {
  switch (provider) {
    case TExternalProvider::GOOGLE_PLAY:
      return TEIntegrationType::GOOGLE_PLAY;
    case TExternalProvider::APPLE_GAME_CENTER:
      return TEIntegrationType::GAME_CENTER;
    case TExternalProvider::APPLE_ACCOUNT:
      return TEIntegrationType::APPLE_ACCOUNT;
    case TExternalProvider::KESTRIX_ID:
      return TEIntegrationType::KESTRIX_ID;
    default:
      return TEIntegrationType::FACEBOOK;
  }
}

static void ListConnections(TListSocialProfilesResponse& told, Visit& visit) {
  for (const auto& [account, player] : visit.World.Of<Bindings>().Players) {
    if (player == visit.Player().Id) told.ConnectedProfileIds[IntegrationOf(account.first)] = account.second;
  }
}
static const Answer _connections("/socialintegration/v2/listPlayerSocialConnections", &ListConnections);

}  // namespace Quib::Samples
