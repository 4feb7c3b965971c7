#pragma once

#include "protocol/characters.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// How far characters can get.
class GICharacterConfig : public CatalogueItem<Client::TCharacterConfig, GameItemType::CharacterConfig, GIConfig> {
 public:
  int32_t MaximumQuality() const { return Data().MaximumQuality; }
  int32_t LevelCap() const { return Data().LevelCap; }
};

}  // namespace Quib
