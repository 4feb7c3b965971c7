#pragma once

#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

class GIConversionProduct;

// Opens the popup that sells an energy. needed: how much the player has just tried to spend; 0: nothing. Without a
// product the popup chooses one.
void OfferEnergy(const std::string& energyId, int32_t needed = 0,
                 std::shared_ptr<GIConversionProduct> product = nullptr);
void EndEnergyOffer();  // closes that popup, if it is open: what the energy was for is over

// For a price that the player can't pay. An energy is sold in that popup; all else he is shown where to find.
void OfferMissing(const std::string& itemId, int32_t amount);

// The place of an energy in the bar on top; a tap there offers more of it. If the catalogue lacks the item, the place
// has no name, and the bar leaves it out:
//   _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {EnergyPlace(tower->EnergyId)});
TopBarPreviewFacade::DynamicItem EnergyPlace(const std::string& energyId);

}  // namespace Quib
