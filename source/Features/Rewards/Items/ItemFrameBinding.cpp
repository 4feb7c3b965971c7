/*
 * Picks a colour for an item's frame from _colors: RarityOf turns the kind of item into a number,
 * and SetValue uses that number as an index. A value that is no item gets the colour of rarity 0.
 */
#include "source/Features/Rewards/Items/ItemFrameBinding.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ItemFrameBinding, Binding, _colors);

void ItemFrameBinding::HandleCreation() {
  Binding::HandleCreation();
  _graphic = Owner().Find<Engine::Graphic>();
}

int32_t ItemFrameBinding::RarityOf(const GIModel& item) {
  if (const auto* material = dynamic_cast<const GIMaterial*>(&item)) return int32_t(material->Qualifier());
  if (const auto* piece = dynamic_cast<const GICharacterPiece*>(&item)) return int32_t(piece->Qualifier());
  if (const auto* character = dynamic_cast<const GICharacter*>(&item)) return int32_t(character->Rarity());
  // Currencies and tokens are ranked by their behaviour: hard currency counts as 2, a premium spin
  // refill as 3, the others as 0.
  if (const auto* currency = dynamic_cast<const GICurrency*>(&item)) {
    return currency->Behaviour() == CurrencyBehaviour::HardCurrency ? 2 : 0;
  }
  if (const auto* token = dynamic_cast<const GIToken*>(&item)) {
    return token->Behaviour() == TokenBehaviour::PremiumSpinRefill ? 3 : 0;
  }
  if (const auto* gadget = dynamic_cast<const GIGadgetDrop*>(&item)) {
    const auto rarity = The<GameItemFacade>()->GetGameItemById<GIGadgetRarity>(gadget->RarityId());
    // Rank 3 becomes index 2. A rarity that the catalogue lacks counts as common.
    return rarity ? rarity->Rank() - 1 : 0;
  }
  return 0;
}

void ItemFrameBinding::SetValue(const Engine::Any& value) {
  const auto* item = value.As<GIModel>();
  // Without colours there is no valid index, and std::clamp must not get an upper bound of -1.
  if (!_graphic || _colors.empty()) return;
  const int32_t rarity = item ? RarityOf(*item) : 0;
  // With four colours, rarity 5 becomes index 3 and -1 becomes 0.
  _graphic->Color = _colors[size_t(std::clamp(rarity, 0, int32_t(_colors.size()) - 1))];
}

}  // namespace Quib
