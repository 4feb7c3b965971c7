#include "sdk/assets/AssetDownloader.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Assets {

void AssetDownloader::DownloadAsset(const std::string& uri, IAssetsApi::Downloaded callback) {
  auto address = Engine::Address::Parse(uri);
  if (!address) throw Engine::FormatError("This isn't a valid address.", uri);
  if (address->Scheme == "file") {
    std::string path = Engine::UnescapeUrl(address->Path);
    return Store(uri, [path] { return Engine::Files::ReadBytes(path); }, std::move(callback));
  }
  const RetryPolicy onlyOnce{.MaxRetries = -1,
                             .BaseDelay = Engine::TimeSpan::Seconds(_config.DownloadRetryBaseDelay),
                             .MaxDelay = Engine::TimeSpan::Seconds(_config.DownloadRetryMaxDelay),
                             .FastFirst = true};
  Engine::Routines::Start(RetryEngine::RunRoutine(
      onlyOnce, [=, this](RetryEngine::RetryResult& result) { return Download(uri, callback, result); }));
}

Engine::Routine AssetDownloader::Download(std::string uri, IAssetsApi::Downloaded callback,
                                          RetryEngine::RetryResult& result) {
  using enum RetryEngine::RoutineResult;
  result.OnFailure = [callback] { callback(""); };
  Engine::WebRequest request("GET", uri);
  request.StallSeconds = PublisherConfig::GetConfig().StallSeconds;
  Engine::WebReply reply = co_await request.Send();
  if (reply.Result == Engine::WebResult::Success) {
    Store(uri, [body = std::move(reply.Body)] { return body; }, callback);
  } else {
    result.Result = reply.Result == Engine::WebResult::ConnectionError ? ERROR_RETRAYABLE : ERROR_NO_RETRAYABLE;
  }
}

void AssetDownloader::Store(const std::string& uri, std::function<Engine::Bytes()> read,
                            IAssetsApi::Downloaded callback) {
  std::string name = uri.substr(uri.rfind('/') + 1);
  auto isStored = std::make_shared<bool>(false);  // remains false if the job fails
  _work.ScheduleBackgroundWork([=, this] { *isStored = _files.StoreAsset(name, read()); },
                               [=] { callback(*isStored ? name : ""); });
}

}  // namespace Kestrix::Assets
