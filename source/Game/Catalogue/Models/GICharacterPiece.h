#pragma once

#include "protocol/consumables.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A number of them unlocks a character, or raises its rank.
class GICharacterPiece : public CatalogueItem<Client::TCharacterPiece, GameItemType::CharacterPiece> {
 public:
  const std::string& CharacterId() const { return Data().CharacterId; }
  EResourceQualifier Qualifier() const;
  float GetQualifierValue() const { return QualifierValue(Qualifier()); }
  const std::vector<std::string>& RelatedRegionList() const { return Data().RelatedRegionList; }
  std::string ToString() const override;
};

}  // namespace Quib
