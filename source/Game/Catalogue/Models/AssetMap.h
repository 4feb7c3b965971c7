#pragma once

#include "client/SortedMap.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Client {
enum class TEAssetType : int32_t;
}

// The assets that an item names: pictures, keys of texts, places to go to. Shares the map in the server's record.
class AssetMap {
 public:
  using OfRecord = Client::SortedMap<Client::TEAssetType, std::string>;

  AssetMap() = default;
  AssetMap(std::shared_ptr<const OfRecord> map) : _map(std::move(map)) {}
  // Copies the map, because the record may not live on.
  AssetMap(const OfRecord& map) : _map(std::make_shared<OfRecord>(map)) {}

  bool contains(EAssetType type) const { return Find(type) != nullptr; }
  const std::string& operator[](EAssetType type) const;  // "" if it has none
  bool empty() const { return !_map || _map->empty(); }

 private:
  const std::string* Find(EAssetType type) const;

  std::shared_ptr<const OfRecord> _map;
};

}  // namespace Quib
