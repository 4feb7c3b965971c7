// Logins, including logins with accounts at other providers.
#include "app/samples/server/Accounts.h"

#include <algorithm>

#include "app/samples/server/Endpoint.h"
#include "app/samples/server/Residents.h"
#include "engine/files/Crypto.h"
#include "protocol/external_accounts.h"
#include "protocol/player_accounts.h"
#include "protocol/values.h"

namespace Quib::Samples {

using namespace Client;

// ---- Players and their tokens

World::World() {
  const auto authored = Authored<TLoginV2Response>("player");
  ServerPlayer& player = Players[authored.Credentials->Owner];
  player.Id = authored.Credentials->Owner;
  player.Login = authored.Credentials->Login;
  player.Password = authored.Credentials->Password;
  player.Name = authored.SocialProfile->PlayerName;
  player.Level = authored.SocialProfile->PlayerLevel;
  _freePlayer = &player;
  AddResidents(*this);
}

ServerPlayer& World::OwnerOf(const std::string& deviceId) {
  // Other players can read this id. It mustn't reveal the device's id, because anyone who sends that is logged in as
  // its player.
  const std::string mark = Engine::Hex(Engine::Digest("sha256", deviceId)).substr(0, 32), id = "player_" + mark;
  if (const auto player = Players.find(id); player != Players.end()) return player->second;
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

static ServerPlayer& FindPlayer(World& world, const TCredentials& shown) {
  auto player = world.Players.find(shown.Owner);
  if (player == world.Players.end() || player->second.Login != shown.Login ||
      player->second.Password != shown.Password) {
    ServerCall::Refuse(TECustomErrorType::ERROR_AUTHENTICATION_UNAUTHORIZED);
  }
  return player->second;
}

static void Login(const TLoginV2Request& request, TLoginV2Response& response, ServerCall& call) {
  World& world = call.World;
  const bool isForgotten = world.IsShared && !world.Players.contains(request.Credentials->Owner);
  const ServerPlayer& player = request.Credentials.IsSet() && !isForgotten ? FindPlayer(world, request.Credentials)
                                                                           : world.Welcome(request.DeviceId);
  response.AccessToken = NewToken(world, player);
  response.Credentials = CredentialsOf<TCredentials>(player);
  response.SocialProfile = ProfileOf<TSocialProfile>(player);
}
static const Endpoint _login("/authentication/v2/login", &Login, Endpoint::Anybody);

// Responds whether any token of that player is still valid. The call itself carries no token.
static void CheckToken(const TString& owner, TBoolean& response, ServerCall& call) {
  response.Value =
      std::ranges::any_of(call.World.Tokens, [&](const auto& token) { return token.second == owner.Value; });
}
static const Endpoint _checkToken("/authentication/v2/checkAccessTokenExpiration", &CheckToken, Endpoint::Anybody);

// ---- Accounts at other providers

using ExternalAccount = std::pair<TExternalProvider, std::string>;
struct Bindings {
  std::map<ExternalAccount, std::string> Players;  // by account: the player's id
};

void LinkAccountsTo(World& world, const std::string& playerId) {
  const std::string owner = world.Players.contains(playerId) ? playerId : world.Register(playerId).Id;
  for (auto& [account, player] : world.Of<Bindings>().Players) player = owner;
}

// Returns the account that the request names. The sample server accepts every token.
template <class Request>
static ExternalAccount VerifiedAccount(const Request& request) {
  const auto& shown = request.SocialCredentialsParameters;
  const auto token = shown.find(TExternalProviderParameters::EXTERNAL_VALIDATION_TOKEN);
  if (token == shown.end() || token->second.empty()) {
    ServerCall::Refuse(TECustomErrorType::ERROR_SOCIAL_INTEGRATION_MISSING_TOKEN);
  }
  const auto id = shown.find(TExternalProviderParameters::EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER);
  return {request.Provider, id == shown.end() ? token->second : id->second};
}

static void ExternalLogin(const TExternalLoginRequest& request, TExternalLoginResponse& response, ServerCall& call) {
  std::string& bound = call.World.Of<Bindings>().Players[VerifiedAccount(request)];
  if (bound.empty()) bound = call.World.Welcome(request.DeviceId).Id;
  const ServerPlayer& player = call.World.Players.at(bound);
  response.Success = response.Bound = true;
  response.AccessToken = NewToken(call.World, player);
  response.Credentials = CredentialsOf<External::TCredentials>(player);
  response.SocialProfile = ProfileOf<TPlayerAccountInfo>(player);
}
static const Endpoint _externalLogin("/authentication/v2/externalLogin", &ExternalLogin, Endpoint::Anybody);

static void Bind(const TBindExternalAccountRequest& request, TBindExternalAccountResponse& response, ServerCall& call) {
  const ExternalAccount account = VerifiedAccount(request);
  std::string& bound = call.World.Of<Bindings>().Players[account];
  if (bound.empty() || request.Force) bound = call.Player().Id;
  const ServerPlayer& player = call.World.Players.at(bound);
  response.Success = bound == call.Player().Id;  // false: the account belongs to another player
  response.Credentials = CredentialsOf<External::TCredentials>(player);
  if (account.first == TExternalProvider::KESTRIX_ID) {
    response.Credentials->ExternalCredentials->KestrixIdCredentials->ExternalId = account.second;
  }
  response.SocialProfile = ProfileOf<TPlayerAccountInfo>(player);
}
static const Endpoint _bind("/externalAuthentication/bind", &Bind);

static void Unbind(const TUnbindExternalAccountRequest& request, ServerCall& call) {
  std::erase_if(call.World.Of<Bindings>().Players, [&](const auto& binding) {
    return binding.first.first == request.Provider && binding.second == call.Player().Id;
  });
}
static const Endpoint _unbind("/externalAuthentication/unbind", &Unbind);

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

static void ListConnections(TListSocialProfilesResponse& response, ServerCall& call) {
  for (const auto& [account, player] : call.World.Of<Bindings>().Players) {
    if (player == call.Player().Id) response.ConnectedProfileIds[IntegrationOf(account.first)] = account.second;
  }
}
static const Endpoint _connections("/socialintegration/v2/listPlayerSocialConnections", &ListConnections);

}  // namespace Quib::Samples
