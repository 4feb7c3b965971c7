#pragma once

#include "protocol/assets.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The place of an asset in the content bundles.
class GIAsset : public CatalogueItem<Client::TAsset, GameItemType::Asset, GIConfig> {
 public:
  const std::string& EnginePath() const { return Data().EnginePath; }
  std::string ToString() const override { return "[GIAsset: EnginePath=" + EnginePath() + "]\n" + GIModel::ToString(); }
};

}  // namespace Quib
