#pragma once

#include <deque>
#include <unordered_map>

#include "engine/core/Routine.h"
#include "source/Common/Downloads/DownloadableAsset.h"

namespace Quib {

// Fetches downloads one after another, and keeps what has come encrypted in a folder, for 15 days after its last use.
class AssetLoadQueue : public Engine::Object {
 public:
  using Request = std::shared_ptr<DownloadableAsset>;
  AssetLoadQueue(std::string cacheLocation, std::string passPhrase);

  void LoadAsset(Request downloadableAsset);  // answers in a later frame, one request each frame
  void Clear();  // answers what waits for its download, without an asset, and forgets what has just come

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
  void Reject(DownloadableAsset& asset, const std::string& url);  // what has come is damaged: the next one asks anew
  std::string CacheFile(const std::string& url) const;

  const std::string _cacheLocation, _passPhrase;
  std::deque<Request> _queue;
  std::deque<Arrival> _arrivals;
  std::unordered_map<std::string, std::weak_ptr<const Engine::Bytes>> _loadedAssetCache;  // by address
  Engine::RoutineHandle _loading, _delivery;
  bool _isInitialized = false;  // the folder is swept
};

}  // namespace Quib
