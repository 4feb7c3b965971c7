#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class CharacterDataInfo;
class GIMaterial;

// A character whose left-over pieces become atoms.
struct AtomCharacterTazoData {
  std::shared_ptr<Quib::CharacterDataInfo> CharacterDataInfo;
  int32_t Multiplier = 0;  // atoms for a piece
  int32_t ExtraCharacterPieces = 0;
  std::shared_ptr<GIMaterial> Material;  // the atom
  bool operator==(const AtomCharacterTazoData&) const = default;
};

// How many atoms of one kind the player gets.
struct AtomResultData {
  std::string RegionName;  // in the player's language
  std::shared_ptr<GIMaterial> Material;
  int32_t Quantity = 0;
  bool operator==(const AtomResultData&) const = default;
};

// The strongest characters have no use for more pieces: the server makes atoms of them, and this popup shows which.
class AtomConversionPopUpViewModel : public InitializableViewModel {
 public:
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  PropertyBinding<std::vector<AtomCharacterTazoData>> TazoList;
  PropertyBinding<std::vector<AtomResultData>> AtomsResultList;
  PropertyBinding<bool> CanCollect;  // the atoms are in the player's inventory

  static void OfferAtomConversion();  // opens the popup if there are such pieces
  static void ShowAtomConversionPopup(const Characters& maxedOutCharacters);

  void SetData(const Engine::Any& data) override;  // the characters
  void OnShow() override;
  void OnHide() override;
  void ClosePopup();

 private:
  void ShowCharacters();
  void ShowAtoms();
  void HandleCollected() { CanCollect = true; }

  Characters _charactersWithExtraPieces;
  DESCRIBED(AtomConversionPopUpViewModel)
};

}  // namespace Quib
