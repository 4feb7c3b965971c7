#include "source/Game/Account/AccountService.h"

#include "client/QuibPlatformFacade.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/account.h"
#include "protocol/endpoints/battle.h"
#include "protocol/endpoints/player.h"
#include "protocol/error_codes.h"
#include "protocol/external_accounts.h"
#include "protocol/external_login.h"
#include "protocol/player_accounts.h"
#include "protocol/team_operations.h"
#include "protocol/values.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Game/Account/DeviceService.h"
#include "source/Game/Account/KestrixIdService.h"
#include "source/Game/Account/LastUsedTeams.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

AccountService& AccountService::Instance() {
  if (!Locator().HasInstance<AccountService>()) {
    Locator().RegisterSingleton<AccountService>(MakeWired<AccountService>());
  }
  return *Locator().Resolve<AccountService>();
}

// ---- Account data from the server

template <class TCredentials>
static std::optional<LoginData> LoginOf(const Nested<TCredentials>& credentials) {
  if (credentials->Owner.empty()) return std::nullopt;
  return LoginData{credentials->Owner, credentials->Login, credentials->Password};
}
template <class TPlayer>
static std::optional<PlayerInfo> PlayerOf(const Nested<TPlayer>& player) {
  if (!player.IsSet()) return std::nullopt;
  const int32_t level = player->PlayerLevel;
  return PlayerInfo{.Name = player->PlayerName, .Rating = level, .TitleId = "", .Level = level};  // a rating is a level
}

// ---- Logins

static int32_t TimezoneOffset() {  // whole hours
  const Engine::DateTime now = Engine::Time::Utc();
  return int32_t((now.ToLocal() - now).Seconds() / 3600);
}

static DeviceData PresentDevice() {
  const DeviceData* known = Locator().Resolve<DeviceService>()->DeviceInfo();
  DeviceData device = known ? *known : DeviceData{.DeviceUniqueIdentifier = Engine::Device().UniqueId};
  auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsApi;
  if (device.HalvorToken.empty() && analytics) device.HalvorToken = analytics->GetDeviceToken();
  return device;
}

template <class TRequest>
static void Describe(const DeviceData& device, TRequest& request) {
  request.DeviceId = device.DeviceUniqueIdentifier;
  request.TimezoneOffset = TimezoneOffset();
  if (!device.HalvorToken.empty()) request.HalvorToken = device.HalvorToken;
  if (!Engine::Device().Region.empty()) request.CountryCode = Engine::Device().Region;
}

static std::string OrBlank(const std::string& text) { return text.empty() ? " " : text; }

void AccountService::Login(const std::optional<LoginData>& loginData, LoginHandler success, FailureHandler failure) {
  const DeviceData device = PresentDevice();
  TLoginV2Request request;
  if (loginData && !loginData->Owner.empty()) {
    request.Credentials->Owner = loginData->Owner;
    request.Credentials->Login = loginData->Login;
    request.Credentials->Password = loginData->Password;
  }
  Describe(device, request);
  request.DeviceType = TEDeviceType::ANDROID;
  request.AdvertisingId = OrBlank(device.AdvertisingId);
  request.VendorId = OrBlank(device.DeviceVendorId);
  Call<LoginV2>(
      request, {.Priority = RequestQueue::High},
      Engine::Bind(this,
                   [this, start = Engine::Time::Real(), success, failure](const TLoginV2Response& response) {
                     HandleLogin(response, response.SocialProfile, start, "Login", success, failure);
                   }),
      Engine::Bind(this, [this, failure](const ErrorResponse& error) { HandleLoginFailure(error, failure); }));
}

void AccountService::SocialLogin(TExternalProvider provider, const SocialCredentials& parameters, LoginHandler success,
                                 FailureHandler failure) {
  const DeviceData device = PresentDevice();
  TExternalLoginRequest request;
  request.Provider = provider;
  for (const auto& [name, value] : parameters) request.SocialCredentialsParameters[name] = value;
  Describe(device, request);
  if (!device.AdvertisingId.empty()) request.AdvertisingId = device.AdvertisingId;
  if (!device.DeviceVendorId.empty()) request.VendorId = device.DeviceVendorId;
  Call<ExternalLogin>(
      request, {.Priority = RequestQueue::High},
      Engine::Bind(this,
                   [this, start = Engine::Time::Real(), success, failure](const TExternalLoginResponse& response) {
                     HandleLogin(response, response.SocialProfile, start, "SocialLogin", success, failure);
                   }),
      Engine::Bind(this, [this, failure](const ErrorResponse& error) { HandleLoginFailure(error, failure); }));
}

// Signs in by a web token of the shop.
void AccountService::XsollaSocialLogin(const SocialCredentials& parameters, LoginHandler success,
                                       FailureHandler failure) {
  auto token = parameters.find(TExternalProviderParameters::EXTERNAL_VALIDATION_TOKEN);
  if (token == parameters.end()) {
    failure(ErrorResponse::Refusal(TECustomErrorType::ERROR_MISSING_ACCESS_TOKEN));
    return;
  }
  const DeviceData device = PresentDevice();
  TXSollaLoginRequest request;
  request.Provider = TExternalProvider::XSOLLA;
  request.Jwt = token->second;
  Describe(device, request);
  if (!device.AdvertisingId.empty()) request.AdvertisingId = device.AdvertisingId;
  if (!device.DeviceVendorId.empty()) request.VendorId = device.DeviceVendorId;
  Call<XSollaSocialLogin>(
      request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = true},
      Engine::Bind(this,
                   [this, start = Engine::Time::Real(), success, failure](const TXSollaLoginResponse& response) {
                     HandleLogin(response, response.PlayerInfo, start, "SocialLogin", success, failure);
                   }),
      Engine::Bind(this, [this, failure](const ErrorResponse& error) { HandleLoginFailure(error, failure); }));
}

template <class TResponse, class TPlayer>
void AccountService::HandleLogin(const TResponse& response, const TPlayer& player, double start, const char* tag,
                                 const LoginHandler& success, const FailureHandler& failure) {
  const std::string token = response.AccessToken->Key;
  if (token.empty()) {  // all other calls would be refused, and each would start another login
    Engine::Log::Error("The server's response to the login has no access token.");
    return HandleLoginFailure(ErrorResponse(0, nullptr, {}), failure);
  }
  QuibPlatformFacade::Instance().SetAccessToken(token);
  AnalyticsManager::Instance().TrackAuthenticationInternalLogin(Engine::Time::Real() - start, tag);
  AnalyticsManager::Instance().TrackSessionStart();
  success(LoginOf(response.Credentials), PlayerOf(player), token);
  FetchPlayer();
}

void AccountService::HandleLoginFailure(const ErrorResponse& error, const FailureHandler& failure) {
  if (!failure(error)) NotifyFailure(EServiceErrorGroup::Account, error);
}

// ---- The token of an earlier login

void AccountService::CheckValidAccessToken(const std::string& owner, Engine::Callback<void(bool)> success,
                                           Engine::Callback<void()> failure) {
  TString request;
  request.Value = owner;
  Call<CheckAccessTokenExpiration>(request, {.Priority = RequestQueue::High},
                                   Engine::Bind(this,
                                                [this, success](const TBoolean& response) {
                                                  success(response.Value);
                                                  if (!response.Value) return;
                                                  AnalyticsManager::Instance().TrackSessionStart();
                                                  Morvent::EventProxy::StartCoroutine(ProcessAccessTasks());
                                                  FetchPlayer();
                                                }),
                                   failure);
}

// Makes the server run the tasks that are due at each visit. This call contains the catalogue's version, so it waits
// until that is known.
Engine::Routine AccountService::ProcessAccessTasks() {
  co_await Engine::Until([] { return !QuibPlatformFacade::Instance().DataModelVersion.empty(); });
  TProcessPlayerTasksRequest request;
  request.TimezoneOffset = TimezoneOffset();
  Call<ProcessPlayerAccessTasksV2>(request, {}, {}, Engine::Bind(this, [this, request](const ErrorResponse& error) {
                                     if (error.Code == 404) Call<ProcessPlayerAccessTasks>(request);  // an older server
                                   }));
}

void AccountService::FetchPlayer() {
  const double start = Engine::Time::Real();
  auto handlePlayer = [this, start](const TGetPlayerResponse& response) {
    AnalyticsManager::Instance().TrackGetPlayerRequest(Engine::Time::Real() - start, "GetPlayer");
    auto& playerInfo = AccountSystem::Instance().PlayerInfo;
    if (response.Player.IsSet() && playerInfo) playerInfo->TitleId = response.Player->ActiveTitle;
    FetchTeamsSince(response.Player->LastTeamUpdatedAt);
  };
  Call<GetPlayer>(TPlayer(), {.Priority = RequestQueue::High}, Engine::Bind(this, handlePlayer));
}

// The player may have chosen other teams on another device.
void AccountService::FetchTeamsSince(int64_t lastTeamUpdatedAt) {
  if (The<LastUsedTeams>()->LastSavedTimestamp() >= lastTeamUpdatedAt) return;
  TPlayerTeamSinceRequest request;
  request.RetrieveTeamsSince = lastTeamUpdatedAt;
  Call<GetTeamsSince>(request, {.Priority = RequestQueue::High},
                      [](const TPlayerTeamSinceResponse& response) { The<LastUsedTeams>()->UpdateCache(response); });
}

// ---- Name

void AccountService::ChangePlayerName(const std::string& name, AccountSystem::Done callback) {
  Locator().Resolve<ClientDataStorage>()->AccountDataProvider.SavePlayerNameSet();
  TPlayerNameChangeRequest request;
  request.PlayerName = name;
  Call<Client::ChangePlayerName>(
      request, {},
      [callback](const TPlayerNameChangeResponse& response) {
        callback(response.Success || !response.Success.IsSet());
      },
      [callback] { callback(false); });
}

// ---- Accounts at other providers

void AccountService::GetSocialConnections(const std::string& owner,
                                          Engine::Callback<void(const AccountSystem::SocialConnections&)> success,
                                          Engine::Callback<void()> failure) {
  TString request;
  request.Value = owner;
  Call<ListSocialConnections>(
      request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = true},
      [success](const TListSocialProfilesResponse& response) {
        const auto connections = SocialConnectionExt::ConvertToSocialConnections(response.ConnectedProfileIds);
        KestrixIdService::UpdateKestrixLinkedId(connections);
        success(connections);
      },
      failure);
}

void AccountService::RequestBindExternal(bool force, const SocialCredentials& parameters, TExternalProvider provider,
                                         const ExternalProfileInfo& profile, AccountSystem::BindHandler callback) {
  TBindExternalAccountRequest request;
  request.Force = force;
  request.Provider = provider;
  for (const auto& [name, value] : parameters) request.SocialCredentialsParameters[name] = value;
  Call<BindExternalAccount>(
      request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = true},
      [profile, callback](const TBindExternalAccountResponse& response) {
        bool hasPlayer = !response.SocialProfile->PlayerId.empty();
        const std::string& kestrixId = response.Credentials->ExternalCredentials->KestrixIdCredentials->ExternalId;
        const bool isKestrix = profile.ConnectionType == ESocialConnection::KESTRIX_ID;
        callback(response.Success,
                 isKestrix ? KestrixIdService::GetProfileInfoWithOverwrittenId(profile, kestrixId) : profile,
                 LoginOf(response.Credentials), hasPlayer ? PlayerOf(response.SocialProfile) : std::nullopt);
      },
      [callback] { callback(false, {}, {}, {}); });
}

void AccountService::RequestUnbindExternal(TExternalProvider provider, const ExternalProfileInfo& profile,
                                           AccountSystem::Done callback) {
  using enum TExternalProviderParameters;
  SocialCredentials parameters{{EXTERNAL_VALIDATION_TOKEN, profile.AccessToken}};
  if (!profile.UserId.empty()) parameters[EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER] = profile.UserId;
  Unbind(provider, parameters, std::move(callback));
}

void AccountService::Unbind(TExternalProvider provider, const SocialCredentials& parameters,
                            AccountSystem::Done callback) {
  TUnbindExternalAccountRequest request;
  request.Provider = provider;
  for (const auto& [name, value] : parameters) request.SocialCredentialsParameters[name] = value;
  Call<UnbindExternalAccount>(
      request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = true}, [callback] { callback(true); },
      [callback] { callback(false); });
}

}  // namespace Quib
