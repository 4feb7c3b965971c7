#pragma once

#include "protocol/gadgets.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

class GameItemFacade;

// Gadgets that have an effect when enough of them are worn together.
class GIGadgetSet : public CatalogueItem<Client::TGadgetSet, GameItemType::GadgetSet, GIModel> {
 public:
  const std::vector<Client::TGadgetSetEffect>& GadgetEffect() const { return Data().GadgetEffectList; }
  const std::string& BaseSetId() const { return Data().BaseSetId; }  // the set for which these gadgets count, too
  bool HasBaseSet() const { return !BaseSetId().empty(); }
  std::string GetGadgetSetIconPath(const GameItemFacade& gameItemFacade) const;  // "" if it has none
};

}  // namespace Quib
