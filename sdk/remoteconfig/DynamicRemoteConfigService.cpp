#include "sdk/remoteconfig/DynamicRemoteConfigService.h"

#include "engine/core/Text.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::RemoteConfig {

DESCRIBE(DynamicRemoteConfig, Engine::DataAsset, dynamicRemoteConfigServerAffinity);

void DynamicRemoteConfig::Load(const std::string&, const Engine::Any& appConfigJson) {
  dynamicRemoteConfigServerAffinity = Engine::FromAny<std::string>(appConfigJson["DynamicRemoteConfigServerAffinity"]);
}

DynamicRemoteConfigService::DynamicRemoteConfigService()
    : _userId(KestrixServiceFactory::GetService<UserIdProvider>().UserId) {
  KestrixServiceFactory::GetService<UserIdProvider>().UserId.Changed().Add(
      Engine::Bind<&DynamicRemoteConfigService::HandleUserId>(this));
}

// Settings downloaded before anyone signed in remain valid for the first player who does.
bool DynamicRemoteConfigService::IsForAnotherUser() const {
  return !_lastUserId.empty() && _lastUserId != _userId.Get();
}

void DynamicRemoteConfigService::HandleUserId(const std::string&) {
  if (!IsForAnotherUser()) return;
  _storage.ExpireAll();
  FetchConfigurations(true);
}

// ---- Downloading

void DynamicRemoteConfigService::FetchConfigurations(bool notifyWithoutChanges) {
  if (!_isFetching) Engine::Routines::Start(RetrieveConfigurations(notifyWithoutChanges));
}

std::vector<std::string> DynamicRemoteConfigService::ExpiredConfigTypes() const {
  std::vector<std::string> expired;
  for (const auto& [name, cacheMinutes] : _registeredConfigs) {
    if (_storage.IsExpired(name, cacheMinutes)) expired.push_back(name);
  }
  return expired;
}

static std::string Url() {
  std::string affinity = DynamicRemoteConfig::GetConfig().DynamicRemoteConfigServerAffinity();
  return Engine::Format(PublisherConfig::GetConfig().ConfigResolverUrl, affinity) + "/v1/apps/" +
         CommonConfig::GetApiKey() + "/configuration";
}

static Engine::Bytes Body(const std::vector<std::string>& configTypes, const std::string& userId) {
  std::string deviceToken = KestrixServiceFactory::GetService<DeviceTokenProvider>().DeviceToken.Get();
  std::string body = Engine::Json::Write(
      Engine::ValueMap{{"configTypes", configTypes}, {"userId", userId}, {"deviceToken", deviceToken}});
  return {body.begin(), body.end()};
}

Engine::Routine DynamicRemoteConfigService::RetrieveConfigurations(bool notifyWithoutChanges) {
  _isFetching = true;
  Engine::Finally end(Engine::Bind(this, [this] { _isFetching = false; }));
  bool hasRequested = false;
  do {  // again when another player has signed in meanwhile
    _lastUserId = _userId.Get();
    std::vector<std::string> configTypes = ExpiredConfigTypes();
    if (configTypes.empty()) break;
    hasRequested = true;
    Engine::WebRequest request("POST", Url());
    request.Headers = {{"Authorization", "Bearer " + PublisherConfig::GetConfig().ConfigResolverToken},
                       {"Content-Type", "application/json"}};
    request.FollowsRedirections = false;
    request.Body = Body(configTypes, _lastUserId);
    request.TimeoutSeconds = 5;
    Engine::WebReply reply = co_await request.Send();
    if (!IsForAnotherUser()) HandleReply(reply);
  } while (IsForAnotherUser());
  if (hasRequested || notifyWithoutChanges) _onFetchCompleted.Raise();
}

// After a failure, the old settings remain valid, and the next fetch tries again.
void DynamicRemoteConfigService::HandleReply(const Engine::WebReply& reply) {
  if (reply.Result != Engine::WebResult::Success || reply.Status >= 300) return;
  Engine::FrameClock::Guard("The response of the configuration resolver couldn't be read", [&] {
    Engine::OrderedMap<std::string, ConfigProperties> configTypes;
    for (ConfigProperty& property : Engine::Json::Read<ConfigProperties>(reply.Text())) {
      configTypes[property.configType].push_back(property);
    }
    if (!configTypes.empty()) _storage.StoreConfigTypes(configTypes);
  });
}

}  // namespace Kestrix::RemoteConfig
