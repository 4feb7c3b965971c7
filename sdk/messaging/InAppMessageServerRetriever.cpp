#include "sdk/messaging/InAppMessageServerRetriever.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/Packages.h"
#include "sdk/core/ProvidersApi.h"

namespace Kestrix::Messaging {

DESCRIBE(MessagingConfig, Engine::DataAsset, _messagingServerHost, _messagingServerToken);

std::string MessagingConfig::MessagingServerHost() const {
  return _messagingServerHost.empty() ? PublisherConfig::GetConfig().MessagingHost : _messagingServerHost;
}
std::string MessagingConfig::MessagingServerToken() const {
  return _messagingServerToken.empty() ? PublisherConfig::GetConfig().MessagingToken : _messagingServerToken;
}
void MessagingConfig::Load(const std::string&, const Engine::Any& appConfigJson) {
  _messagingServerHost = Engine::FromAny<std::string>(appConfigJson["messagingServerHost"]);
  _messagingServerToken = Engine::FromAny<std::string>(appConfigJson["messagingServerToken"]);
}

// ---- The request

static std::string Url(const std::string& userId, const std::string& path) {
  using Engine::EscapeUrl;
  const std::string locale = KestrixServiceFactory::GetService<GameLocaleProvider>().GameLocale.Get();
  return Engine::Format(PublisherConfig::GetConfig().MessagingUrl, MessagingConfig::GetConfig().MessagingServerHost()) +
         "/v1/apps/" + EscapeUrl(CommonConfig::GetApiKey()) + "/users/" + EscapeUrl(userId) +
         (locale.empty() ? "" : "/" + EscapeUrl(locale)) + "/client/" + path;
}

Engine::Bytes InAppMessageServerRetriever::SerializeAttributes(const std::string& userId) {
  if (std::exchange(_userId, userId) != userId) {
    std::vector<std::string> types;
    for (InAppMessageType type : SupportedTypes) types.push_back(Engine::EnumName(type));
    _requestAttributes = {{"packageVersion", Packages::VersionOf("messaging")},
                          {"supportedMessageTypes", types},
                          {"device.platform", NativeInfo::GetPlatform()}};
  }
  if (auto provider = ProvidersApi::SetupProvider<IAttributesProvider>().Get()) {
    for (const auto& [key, value] : provider->GetAllAttributes()) _requestAttributes[key] = value;
  }
  const std::string body = Engine::Json::Write(_requestAttributes);
  return {body.begin(), body.end()};
}

void InAppMessageServerRetriever::GetIamInfo(IInAppMessageApi::ResponseCallback callback) {
  Engine::Routines::Start(Request("iam", std::move(callback)));
}
void InAppMessageServerRetriever::GetInAppMessages(IInAppMessageApi::ResponseCallback callback) {
  Engine::Routines::Start(Request("messages", std::move(callback)));
}

// After a failure, the next poll tries again.
Engine::Routine InAppMessageServerRetriever::Request(std::string path, IInAppMessageApi::ResponseCallback callback) {
  const std::string userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId.Get();
  if (userId.empty()) co_return;
  Engine::WebRequest request("POST", Url(userId, path));
  request.Headers = {{"Authorization", "Bearer " + MessagingConfig::GetConfig().MessagingServerToken()},
                     {"Content-Type", "application/json"}};
  request.FollowsRedirections = false;
  request.Body = SerializeAttributes(userId);
  request.TimeoutSeconds = 45;
  Engine::WebReply reply = co_await request.Send();
  if (reply.Result == Engine::WebResult::Success && reply.Status < 300) callback(reply.Text());
}

}  // namespace Kestrix::Messaging
