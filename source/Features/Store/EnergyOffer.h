#pragma once

#include "source/Features/Home/TopBar/TopBarPreviewFacade.h"

namespace Quib {

class GIConversionProduct;

// Opens the popup that sells an energy. needed: what the player wanted it for; 0: he only looks. Without a product the
// popup chooses one.
void OfferEnergy(const std::string& energyId, int32_t needed = 0,
                 std::shared_ptr<GIConversionProduct> product = nullptr);

// What an energy has on the bar on top; a tap there offers more of it. Without a name, so that the bar leaves it out,
// where the catalogue lacks the item:
//   _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {EnergyPlace(tower->EnergyId)});
TopBarPreviewFacade::DynamicItem EnergyPlace(const std::string& energyId);

}  // namespace Quib
