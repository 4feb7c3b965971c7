/*
 * Activates the object if the bound value is a GICharacterPiece; any other value, or none,
 * deactivates it.
 */
#include "source/Features/Rewards/Items/PieceMarkBinding.h"

#include "source/Game/Catalogue/Models/GICharacterPiece.h"

namespace Quib {

DESCRIBE(PieceMarkBinding, ActiveBinding);

void PieceMarkBinding::SetValue(const Engine::Any& value) { Activate(value.As<GICharacterPiece>() != nullptr); }

}  // namespace Quib
