#pragma once

#include <string>
#include <vector>

#include "source/Common/Bindings/MeshMaterialInfo.h"

namespace Quib {

struct ItemIconSetup {
  std::string Id;
  Engine::Ref<Engine::Sprite> Icon, SmallIcon, SpecialIcon;
  RECORD(ItemIconSetup)
};
struct RegionIconSetup : ItemIconSetup {
  Engine::Color RegionColor;
  MeshMaterialInfo IconMeshMaterialInfo, TazoMeshMaterialInfo;  // of its sign, and of the tokens with its portraits
  RECORD(RegionIconSetup)
};
struct GIRegionInfo {
  MeshMaterialInfo banksBaseMeshMaterialInfo;  // all regions have it
  std::vector<RegionIconSetup> regions;
  RECORD(GIRegionInfo)
};

// The icons of frequently shown items: in one asset instead of one bundle each.
struct GameItemSetup : Engine::DataAsset {
  static constexpr const char* Path = "data/GameItemSetupAsset";
  std::vector<ItemIconSetup> currencies, tokens, potions;
  GIRegionInfo regionInfo;
  ItemIconSetup missionSlotIcons;
  DESCRIBED(GameItemSetup)
};

}  // namespace Quib
