#include "source/Features/Gadgets/GadgetChange.h"

namespace Quib {

void Apply(const Client::TPlayerGadgetChange& record, PlayerItemGadget& gadget) {
  if (record.NewFlag.IsSet()) gadget.IsNew = record.NewFlag;
  if (record.Favorite.IsSet()) gadget.IsFavorite = record.Favorite;
  if (record.EquippedByCharacter.IsSet()) gadget.EquippedByCharacter = record.EquippedByCharacter;
  if (record.EquippedSlot.IsSet()) gadget.EquippedSlot = record.EquippedSlot;
}

}  // namespace Quib
