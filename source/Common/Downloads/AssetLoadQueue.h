#pragma once

#include <deque>
#include <unordered_map>

#include "engine/core/Routine.h"
#include "source/Common/Downloads/DownloadableAsset.h"

namespace Quib {

// Downloads files one after another, and stores them encrypted in a folder, until 15 days after their last use.
class AssetLoadQueue : public Engine::Object {
 public:
  using Request = std::shared_ptr<DownloadableAsset>;
  AssetLoadQueue(std::string cacheLocation, std::string passPhrase);

  void LoadAsset(Request downloadableAsset);  // calls back in a later frame, for at most one request per frame
  void Clear();  // calls back queued requests without an asset; drops undelivered downloads

 private:
  using SharedBytes = std::shared_ptr<const Engine::Bytes>;
  struct Arrival {
    Request Asset;
    std::string Url;
    SharedBytes File;
  };

  Engine::Routine LoadAssets();
  Engine::Routine Load(Request asset);
  Engine::Routine Deliver();
  void Reject(DownloadableAsset& asset, const std::string& url);  // the file is damaged; the next request reloads it
  std::string CacheFile(const std::string& url) const;

  const std::string _cacheLocation, _passPhrase;
  std::deque<Request> _queue;
  std::deque<Arrival> _arrivals;
  std::unordered_map<std::string, std::weak_ptr<const Engine::Bytes>> _loadedAssetCache;  // by address
  Engine::RoutineHandle _loading, _delivery;
  bool _isInitialized = false;  // the folder was cleaned up
};

}  // namespace Quib
