#pragma once

#include "protocol/promotions.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// What a player is given to promote a character.
class GICharacterPromotion
    : public CatalogueItem<Client::TCharacterPromotion, GameItemType::CharacterPromotion, GIModel> {
 public:
  const std::string& CharacterId() const { return Data().CharacterId; }
};

}  // namespace Quib
