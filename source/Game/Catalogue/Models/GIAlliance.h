#pragma once

#include "protocol/alliances.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The choices for an alliance's flag.
class GIAlliance : public CatalogueItem<Client::TAlliance, GameItemType::Alliance> {
 public:
  const std::vector<std::string>& FlagSources() const { return Data().SourceList; }
  const std::vector<std::string>& FlagPalettes() const { return Data().PaletteList; }
};

// The limits of all alliances.
class GIAllianceConfig : public CatalogueItem<Client::TAllianceConfig, GameItemType::AllianceConfig, GIModel> {
 public:
  int32_t MaxAllianceSize() const { return Data().MaxAllianceSize; }
};

}  // namespace Quib
