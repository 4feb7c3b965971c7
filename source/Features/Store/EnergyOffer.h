#pragma once

#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

class GIConversionProduct;

// Opens the popup that sells an energy. needed: how much the player has just tried to spend; 0: nothing. Without a
// product the popup chooses one.
void OfferEnergy(const std::string& energyId, int32_t needed = 0,
                 std::shared_ptr<GIConversionProduct> product = nullptr);
void EndEnergyOffer();  // closes that popup, if it is open, because the energy isn't needed any more

// Called for a price that the player can't pay. An energy is sold in that popup; for all else, shows where to get it.
void OfferMissing(const std::string& itemId, int32_t amount);

// Returns the counter of an energy for the top bar; a tap there offers more of it. If the catalogue lacks the item, the
// counter has no name, and the bar leaves it out:
//   _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {EnergyCounter(tower->EnergyId)});
TopBarPreviewFacade::DynamicItem EnergyCounter(const std::string& energyId);

}  // namespace Quib
