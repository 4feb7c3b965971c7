/*
 * Gets the bytes of each request from memory, from the encrypted folder or from the web, in that
 * order of preference. Two routines share the work: the loading one empties _queue and puts
 * results in _arrivals, and the delivering one hands these to the requesters, one per frame.
 * Whoever adds to a deque starts its routine if that isn't running. Failed loads take the same
 * path with IsError set, so their error callbacks also wait for a later frame.
 */
#include "source/Common/Downloads/AssetLoadQueue.h"

#include <fcntl.h>
#include <sys/stat.h>

#include <chrono>
#include <filesystem>

#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "source/Common/Downloads/EncryptedFileIO.h"

namespace Quib {

static constexpr int32_t _maxAttempts = 3;
static constexpr float _stallSeconds = 20;  // a server that sends nothing must not block all others
static constexpr std::chrono::hours _timeUnused(15 * 24);

// ---- The folder; any thread

static void SetLastAccessTime(const std::string& file) {
  // The first entry sets the access time to now, and UTIME_OMIT keeps the modification time.
  // Reading alone may not update the access time, depending on how the file system is mounted, but
  // DeleteUnusedFiles relies on it.
  const timespec times[] = {{0, UTIME_NOW}, {0, UTIME_OMIT}};
  utimensat(AT_FDCWD, file.c_str(), times, 0);
}

static void DeleteUnusedFiles(const std::string& folder) {
  std::error_code error;
  // If the folder doesn't exist, the iterator reports it in `error` and the loop has no entries.
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
    struct stat facts{};
    if (stat(entry.path().c_str(), &facts) != 0) continue;
    auto unused = std::chrono::system_clock::now() - std::chrono::system_clock::from_time_t(facts.st_atime);
    if (unused > _timeUnused) std::filesystem::remove(entry.path(), error);
  }
}

// Reads a download. Returns null if there is none, or if it was damaged and is now deleted.
static std::shared_ptr<const Engine::Bytes> ReadCacheFile(const std::string& file, const std::string& passPhrase) {
  if (!Engine::Files::Exists(file)) return nullptr;
  try {
    auto bytes = std::make_shared<const Engine::Bytes>(EncryptedFileIO::ReadAllBytes(file, passPhrase));
    SetLastAccessTime(file);
    return bytes;
  } catch (const Engine::Error&) {
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
    return nullptr;
  }
}

// ---- Requests

AssetLoadQueue::AssetLoadQueue(std::string cacheLocation, std::string passPhrase)
    : _cacheLocation(std::move(cacheLocation)), _passPhrase(std::move(passPhrase)) {}

std::string AssetLoadQueue::CacheFile(const std::string& url) const {
  return _cacheLocation + Engine::Hex(Engine::Digest("sha256", url));
}

void AssetLoadQueue::LoadAsset(Request downloadableAsset) {
  _queue.push_back(std::move(downloadableAsset));
  // A running routine finds the new request itself, as it checks _queue after each load.
  if (!_loading.IsRunning()) _loading = Engine::Routines::Start(LoadAssets());
}

void AssetLoadQueue::Clear() {
  _arrivals.clear();
  // The exchange empties _queue first, so a receiver that requests something new doesn't change
  // the deque being walked.
  for (const Request& asset : std::exchange(_queue, {})) {
    Engine::FrameClock::Guard("The receiver of a download failed", [&] { asset->Cancel(); });
  }
}

Engine::Routine AssetLoadQueue::LoadAssets() {
  // The clean-up runs once, before the first request is looked up in the folder.
  if (!std::exchange(_isInitialized, true)) {
    co_await Engine::RunInBackground([folder = _cacheLocation] {
      DeleteUnusedFiles(folder);
      return true;
    });
  }
  while (!_queue.empty()) {
    Request asset = std::move(_queue.front());
    _queue.pop_front();
    if (!asset->AssetUrl().empty()) co_await Load(asset);
  }
}

Engine::Routine AssetLoadQueue::Load(Request asset) {
  // Both are copies because the requester may unload the asset during a wait, which clears its
  // address.
  std::string url = asset->AssetUrl(), path = CacheFile(url);
  // Bytes that still wait in _arrivals for an earlier request of the same address are shared
  // instead of read again.
  SharedBytes file = _loadedAssetCache[url].lock();
  if (file) {
    SetLastAccessTime(path);
  } else {
    file = co_await Engine::RunInBackground([path, phrase = _passPhrase] { return ReadCacheFile(path, phrase); });
  }
  for (int32_t attempt = 0; !file && attempt < _maxAttempts; ++attempt) {
    Engine::WebRequest request("GET", Engine::ToLower(url).starts_with("http") ? url : "http://" + url);
    request.StallSeconds = _stallSeconds;
    Engine::WebReply reply = co_await request.Send();
    if (reply.Result != Engine::WebResult::Success) continue;
    file = std::make_shared<const Engine::Bytes>(std::move(reply.Body));
    co_await Engine::RunInBackground([path, file, phrase = _passPhrase] {
      EncryptedFileIO::Save(path, *file, phrase);
      return true;
    });
  }
  _loadedAssetCache[url] = file;
  if (file && !asset->RequiresMainThread()) {
    bool isConverted = co_await Engine::RunInBackground([asset, file] {
      asset->Convert(*file);
      return true;
    });
    if (!isConverted) Reject(*asset, url);
  }
  // Keeps an error that Reject has already set.
  asset->IsError |= !file;
  _arrivals.push_back({asset, url, file});
  if (!_delivery.IsRunning()) _delivery = Engine::Routines::Start(Deliver());
}

void AssetLoadQueue::Reject(DownloadableAsset& asset, const std::string& url) {
  asset.IsError = true;
  _loadedAssetCache.erase(url);
  std::error_code ignored;
  std::filesystem::remove(CacheFile(url), ignored);
}

Engine::Routine AssetLoadQueue::Deliver() {
  while (!_arrivals.empty()) {
    co_await Engine::NextFrame();
    // Clear may have emptied the deque during the wait.
    if (_arrivals.empty()) co_return;
    // Taken out before the callback runs, as that may call Clear or LoadAsset.
    Arrival arrival = std::move(_arrivals.front());
    _arrivals.pop_front();
    DownloadableAsset& asset = *arrival.Asset;
    if (!asset.IsError && asset.RequiresMainThread()) {
      bool isConverted = false;
      const auto describe = [&] {
        const std::filesystem::path address = arrival.Url.substr(0, arrival.Url.find('?'));
        return "The download " + address.filename().string() + " can't be used";
      };
      // isConverted stays false if Convert throws, and Callback then takes the error path.
      Engine::FrameClock::Guard(describe, [&] {
        asset.Convert(*arrival.File);
        isConverted = true;
      });
      if (!isConverted) Reject(asset, arrival.Url);
    }
    Engine::FrameClock::Guard("The receiver of a download failed", [&] { asset.Callback(); });
  }
}

}  // namespace Quib
