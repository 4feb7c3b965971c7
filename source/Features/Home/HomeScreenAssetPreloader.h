#pragma once

#include <array>

#include "engine/assets/DataAsset.h"
#include "engine/core/EnumCount.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

struct SceneContextChangingMessage;

ENUM(EHomeScreenItemType, Alliance = 0, Battle = 1, Bank = 2, DailyChallenges = 3, EventCarousel = 4,
     QuazzoInvasion = 5, Store = 6, Wheel = 7, VideoAds = 8, EventCampaign = 9, ZaphEvent = 10, ArenaTournaments = 11,
     StatBoost = 12, AllianceWars = 13, StatBoostV2 = 14);

// The usual models in the places of the town.
class ItemsFileDataAsset : public Engine::DataAsset {
 public:
  struct FileItem {
    EHomeScreenItemType Type = EHomeScreenItemType::Alliance;
    std::string FilePath;
    RECORD(FileItem)
  };
  std::string GetAssetFile(EHomeScreenItemType itemType) const;  // empty if there is none

 private:
  std::vector<FileItem> _files;
  DESCRIBED(ItemsFileDataAsset)
};

// Loads the models of the town while the game is still starting; after a resumed battle, on the way home. Events can
// replace them.
class HomeScreenAssetPreloader : public Engine::Object {
 public:
  HomeScreenAssetPreloader();
  void Preload();

  void SetPathForHomeScreenItem(EHomeScreenItemType type, const std::string& path);
  void ResetPathForHomeScreenItem(EHomeScreenItemType type);
  const std::string& GetPathForHomeScreenItem(EHomeScreenItemType type) const { return _items[size_t(type)].Path; }
  AssetHandleRef GetAssetForHomeScreenItem(EHomeScreenItemType type) const;  // null if not loaded yet
  bool IsDefaultObject(EHomeScreenItemType type) const;

 private:
  void HandleNextScenes(const SceneContextChangingMessage& message);

  struct HomeScreenPreloadedAsset {
    std::string Path;
    AssetHandleRef AssetHandle;
    void Load();
  };
  Engine::Ref<ItemsFileDataAsset> _usual;
  std::array<HomeScreenPreloadedAsset, Engine::EnumCount<EHomeScreenItemType>> _items;  // by type
  bool _startedPreloading = false;
};

}  // namespace Quib
