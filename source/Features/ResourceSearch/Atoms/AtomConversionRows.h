#pragma once

#include "source/Features/Characters/Portraits/CharacterViewModel.h"

namespace Quib {

class GIMaterial;

// A character among those whose pieces become atoms.
class AtomConversionTazoViewModel : public CharacterViewModel {
 public:
  PropertyBinding<int32_t> ExtraCharacterPieces, ExtraPiecesMultiplier;
  PropertyBinding<bool> ShowMultiplier;  // whether a piece becomes several atoms
  PropertyBinding<std::shared_ptr<GIMaterial>> AtomIcon;

  void SetData(const Engine::Any& data) override;  // an AtomCharacterTazoData
  DESCRIBED(AtomConversionTazoViewModel)
};

// How many atoms of a kind the player gains.
class AtomConversionItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIMaterial>> AtomIcon;
  PropertyBinding<int32_t> AtomQuantity;
  PropertyBinding<std::string> RegionName;

  void SetData(const Engine::Any& data) override;  // an AtomResultData
  DESCRIBED(AtomConversionItemViewModel)
};

}  // namespace Quib
