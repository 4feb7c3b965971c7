#include "sdk/remoteconfig/RemoteConfigServiceBehaviour.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Time.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::RemoteConfig {

static const std::string _lastDownloadKey = "KX.Config.LastDownload";
static constexpr std::string_view _dateForm = "MM/dd/yyyy HH:mm:ss";

void RemoteConfigServiceBehaviour::LoadRemoteConfiguration(bool forceRefresh) {
  if (forceRefresh || !ShouldUseCachedConfig()) {
    Engine::Routines::Start(Download());
  } else {
    ProcessRemoteConfig({});
  }
}

bool RemoteConfigServiceBehaviour::ShouldUseCachedConfig() const {
  auto lastDownload = Engine::DateTime::Parse(_prefs.GetString(_lastDownloadKey), _dateForm);
  return lastDownload && DateTimeExt::IsRecent(*lastDownload, 60.0 * _config.ConfigFreshness);
}

Engine::Routine RemoteConfigServiceBehaviour::Download() {
  Engine::WebRequest request(
      "GET", PublisherConfig::GetConfig().RemoteConfigUrl + "/v1/" + NativeInfo::GetPackageName() + "/" +
                 NativeInfo::GetPlatform() +
                 "/kestrix_sdk_config.json?time=" + std::to_string(Engine::Time::Utc().ToLocal().Ticks));
  request.StallSeconds = PublisherConfig::GetConfig().StallSeconds;
  Engine::WebReply reply = co_await request.Send();
  bool isSuccess = reply.Result == Engine::WebResult::Success;
  auto document = isSuccess ? Engine::Json::TryParse(reply.Text()) : std::nullopt;
  ProcessRemoteConfig(document && document->Is<Engine::ValueMap>() ? *document : Engine::Any());
}

static void Process(RemoteSettings& settings, const Engine::Any& document) {
  bool isProcessed = false;
  if (!document.IsNone()) {
    Engine::FrameClock::Guard("A module of the SDK could not read its configuration", [&] {
      settings.ProcessRemoteConfig(document);
      settings.StoreValues();
      isProcessed = true;
    });
  }
  if (!isProcessed) settings.LoadCachedValues();
}

void RemoteConfigServiceBehaviour::ProcessRemoteConfig(const Engine::Any& document) {
  for (const auto& settings : RemoteConfigProcessors::GetAll()) {
    if (settings) Process(*settings, document);
  }
  if (!document.IsNone()) {
    _prefs.SetString(_lastDownloadKey, Engine::Time::Utc().Text(_dateForm));
    _prefs.Save();
  }
  KestrixServiceFactory::GetService<RemoteConfigProvider>().OnRemoteConfigLoaded.Raise();
}

void RemoteConfigServiceBehaviour::ClearAll() {
  _prefs.DeleteKey(_lastDownloadKey);
  for (const auto& settings : RemoteConfigProcessors::GetAll()) {
    if (settings) settings->ClearCachedValues();
  }
  _prefs.Save();
}

}  // namespace Kestrix::RemoteConfig
