#include "source/Features/ResourceSearch/Atoms/AtomConversionRows.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/ResourceSearch/Atoms/AtomConversionPopUpViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIResources.h"

namespace Quib {

DESCRIBE(AtomConversionTazoViewModel, CharacterViewModel, ExtraCharacterPieces, ExtraPiecesMultiplier, ShowMultiplier,
         AtomIcon);
DESCRIBE(AtomConversionItemViewModel, ViewModel, AtomIcon, AtomQuantity, RegionName);

void AtomConversionTazoViewModel::SetData(const Engine::Any& data) {
  const auto* row = data.As<AtomCharacterTazoData>();
  if (!row) return;
  _characterDataInfo = row->CharacterDataInfo;
  CharacterViewModel::SetData({});
  ExtraCharacterPieces = row->ExtraCharacterPieces;
  ExtraPiecesMultiplier = row->Multiplier;
  ShowMultiplier = row->Multiplier > 1;
  AtomIcon = row->Material;
}

void AtomConversionItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* atom = data.As<AtomResultData>();
  if (!atom) return;
  AtomIcon = atom->Material;
  AtomQuantity = atom->Quantity;
  RegionName = atom->RegionName;
}

}  // namespace Quib
