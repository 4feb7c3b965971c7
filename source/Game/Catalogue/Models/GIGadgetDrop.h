#pragma once

#include "protocol/gadgets.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Engine {
struct Atlas;
struct Sprite;
}  // namespace Engine

namespace Quib {

// Any gadget of a rarity and a set, as rewards name it.
class GIGadgetDrop : public CatalogueItem<Client::TGadgetDrop, GameItemType::GadgetDrop> {
 public:
  const std::string& RarityId() const { return Data().RarityId; }  // a GIGadgetRarity
  const std::string& SetId() const { return Data().SetId; }        // a GIGadgetSet
  std::string RarityAndSetKey() const { return GetKey(RarityId(), SetId()); }
  static std::string GetKey(const std::string& rarityId, const std::string& gadgetSetId) {
    return rarityId + "_" + gadgetSetId;
  }

  std::string GetGadgetName() const;
  // The icon for the primary stat, which is unknown until the player has the gadget.
  static Engine::Ref<Engine::Sprite> GetUnknownPrimaryStatIcon(const Engine::Atlas& atlas);
};

}  // namespace Quib
