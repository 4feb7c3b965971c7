#pragma once

#include <string>
#include <unordered_map>

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

// A definition out of the server's catalogue. All who use it share it.
class GIModel {
 public:
  virtual ~GIModel() = default;
  virtual GameItemType Type() const = 0;

  std::string Id, Name;
};

// One that players see.
class GIBaseItem : public GIModel {
 public:
  std::unordered_map<EAssetType, std::string> AssetsMap;
};

// Where something lies in the content's bundles.
class GIAsset : public GIModel {
 public:
  GameItemType Type() const override { return GameItemType::Asset; }

  std::string EnginePath;
};

}  // namespace Quib
