#include "sdk/core/DataSharingConsentProvider.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/KXLogger.h"
#include "sdk/core/Providers.h"

namespace Kestrix {

static constexpr double _refreshPeriodInSeconds = 300;

// A player who has refused data sharing on this device is marked here until the service confirms it.
static Engine::Preferences& Marks() { return Engine::Preferences::Protected(); }
static std::string MarkOf(const std::string& userId) { return "Brisomi.PlayerProfile.ForbidsDataSharing." + userId; }

DataSharingConsentProvider::DataSharingConsentProvider()
    : ConsentProvider(PlayerConsentData::DataSharing, PlayerConsentStatus::Granted),
      _userId(KestrixServiceFactory::GetService<UserIdProvider>().UserId) {
  const std::string& host = PublisherConfig::GetConfig().PrivacyServiceUrl;
  if (!host.empty()) _url = host + "/v1/apps/{0}/user/{1}/data_sharing_consent";
}

bool DataSharingConsentProvider::Apply(bool isGranted, const std::string& consentString) {
  bool isNew = ConsentProvider::Apply(isGranted, consentString);
  if (isNew) _onChanged.Raise(isGranted);
  return isNew;
}

void DataSharingConsentProvider::SetConsentGranted(bool isGranted) {
  _ownChangeTime = Engine::Time::Now();
  _ownChangeUser = _userId.Get();
  isGranted ? Marks().Remove(MarkOf(_ownChangeUser)) : Marks().SetInt(MarkOf(_ownChangeUser), 1);
  if (Apply(isGranted)) _onChangedLocally.Raise(isGranted);
}

void DataSharingConsentProvider::OverrideDataSharingConsentUrl(const std::string& url) {
  if (url.empty()) throw Engine::ArgumentError("Invalid Data Sharing Consent URL.");
  _url = url;
}

// ---- The privacy service

bool DataSharingConsentProvider::HasRecentOwnChange() const {
  return _ownChangeUser == _userId.Get() && Engine::Time::Now() - _ownChangeTime <= _refreshPeriodInSeconds;
}

void DataSharingConsentProvider::TryTriggerRefresh() {
  // A decision made before signing in applies to the new user id.
  if (_ownChangeUser.empty()) _ownChangeUser = _userId.Get();
  if (!_userId.Get().empty() && Marks().Has(MarkOf(""))) {
    Marks().Remove(MarkOf(""));
    Marks().SetInt(MarkOf(_userId.Get()), 1);
  }
  if (!HasRecentOwnChange() && !_refresh.IsRunning()) _refresh = Engine::Routines::Start(Refresh());
}

Engine::Routine DataSharingConsentProvider::Refresh() {
  std::string userId;
  Engine::WebReply reply;
  do {
    userId = _userId.Get();
    if (userId.empty() || _url.empty()) co_return;
    Engine::WebRequest request("GET", Engine::Format(_url, CommonConfig::GetApiKey(), Engine::EscapeUrl(userId)));
    request.StallSeconds = PublisherConfig::GetConfig().StallSeconds;
    reply = co_await request.Send();
  } while (userId != _userId.Get());  // another player has signed in meanwhile, so the response is outdated
  if (!HasRecentOwnChange()) HandleReply(reply);
}

void DataSharingConsentProvider::HandleReply(const Engine::WebReply& reply) {
  if (reply.Result != Engine::WebResult::Success) {
    return KXLogger::LogWarning("Failed to download Third Party Sharing Consent flag for current user. " + reply.Error);
  }
  std::string response = Engine::ToLower(reply.Text());
  if (response == "true" || response == "false") {
    const std::string mark = MarkOf(_userId.Get());
    if (response == "false") Marks().Remove(mark);
    Apply(response == "true" && !Marks().Has(mark));
  } else {
    Engine::Any error = Engine::Json::TryParse(reply.Text()).value_or(nullptr)["error"];
    KXLogger::LogWarning("Invalid response for Third Party Sharing Consent flag. " + error.ToText());
  }
}

// ---- When the service is asked

void ProvidersServiceBehaviour::Start() {
  TryAutoRefresh();
  KestrixServiceFactory::GetService<UserIdProvider>().UserId.Changed().Add(
      Engine::Bind(this, [this](const std::string&) { TryAutoRefresh(); }));
  KestrixServiceFactory::GetService<NetworkReachabilityProvider>().Reachability.Changed().Add(
      Engine::Bind(this, [this](Engine::Reachability now) {
        if (now != Engine::Reachability::None) TryAutoRefresh();
      }));
}

}  // namespace Kestrix
