#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The crates in the player's banks; crates of the same kind are one place.
class CrateResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Callback callback) override {
    const auto inventory = The<InventoryFacade>();
    std::vector<Place> places;
    for (const auto& crate : inventory->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
      const auto kind = crate->GameItem();
      const auto bank = inventory->GetItemByPlayerItemId<PlayerItemBank>(crate->OwnSide().PlayerBankId);
      if (crate->State != ECrateState::Assigned || !kind || !bank) continue;
      auto place = std::ranges::find(places, kind, [](const Place& one) { return one.Source.Source; });
      if (place == places.end()) {
        places.push_back({{.Type = ESourceType::Crate, .Source = kind}, {kind->HashReference()}});
        place = places.end() - 1;
      }
      place->Source.RelatedItems.push_back(bank->GameItem());
    }
    ReportPlaces(item, std::move(places), std::move(callback));
  }
};

static const ResourceSearchLocation::Entry<CrateResourceSearchLocation> _entry(3);

}  // namespace Quib
