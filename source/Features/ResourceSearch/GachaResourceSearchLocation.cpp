#include "engine/core/Text.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The wheels that the player may turn now: premium ones first, then those that require the highest level.
class GachaResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Callback callback) override {
    const GameItemType type = item->Type();
    const bool isOnWheels =
        type == GameItemType::Material || type == GameItemType::CharacterPiece || type == GameItemType::GadgetDrop;
    if (!isOnWheels) return callback({});
    const auto wheels = The<GachaFacade>();
    const auto inventory = The<InventoryFacade>();
    std::vector<Place> places;
    for (const auto& reference : wheels->GetGachaReferences()) {
      const auto position = size_t(reference->CurrentPosition);
      if (reference->IsTutorial || position >= reference->ModelReferences.size()) continue;
      const auto wheel = std::dynamic_pointer_cast<GIGacha>(reference->ModelReferences[position].Model());
      if (!wheel || (!wheel->RegionId().empty() && !inventory->GetItem(wheel->RegionId()))) continue;
      const auto isSameWheel = [&](const Place& place) { return place.Source.Source == wheel; };
      if (std::ranges::any_of(places, isSameWheel)) continue;  // several references may lead to the same wheel
      places.push_back({{.Type = ESourceType::Gacha, .Source = wheel}, {wheel->HashReference()}});
    }
    std::ranges::stable_sort(places, std::greater(), [](const Place& place) {
      const auto& wheel = static_cast<const GIGacha&>(*place.Source.Source);
      return std::pair(Engine::ToLower(wheel.Name()).find("premium") != std::string::npos, wheel.RequiredPlayerLevel());
    });
    ReportPlaces(item, std::move(places), std::move(callback), Kind::Gachas);
  }
};

static const ResourceSearchLocation::Entry<GachaResourceSearchLocation> _entry(4);

}  // namespace Quib
