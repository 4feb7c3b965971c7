#include "source/Features/ResourceSearch/Atoms/AtomConversionPopUpViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/ResourceSearch/ResourceSearchStates.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(AtomConversionPopUpViewModel, InitializableViewModel, TazoList, AtomsResultList, CanCollect, ClosePopup);

void AtomConversionPopUpViewModel::OfferAtomConversion() {
  const auto tuneUps = The<TuneUpsFacade>();
  if (!tuneUps->IsAdvTuneUpAvailable()) return;
  const auto characters = tuneUps->GetMaxedOutCharacters();
  if (!characters.empty()) ShowAtomConversionPopup(characters);
}
void AtomConversionPopUpViewModel::ShowAtomConversionPopup(const Characters& maxedOutCharacters) {
  UIManager::Instance().ChangeState(ResourceSearchStates::ATOM_CONVERSION_POPUP, maxedOutCharacters);
}

void AtomConversionPopUpViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* characters = data.As<Characters>();
  _charactersWithExtraPieces = characters ? *characters : Characters();
}

void AtomConversionPopUpViewModel::OnShow() {
  InitializableViewModel::OnShow();
  CanCollect = false;
  ShowCharacters();  // shown before the server removes their pieces
  ShowAtoms();
  The<TuneUpsFacade>()->RequestCollectAtoms(Engine::Bind<&AtomConversionPopUpViewModel::HandleCollected>(this),
                                            Engine::Bind<&AtomConversionPopUpViewModel::ClosePopup>(this));
}

void AtomConversionPopUpViewModel::OnHide() {
  TazoList = {};
  AtomsResultList = {};
  InitializableViewModel::OnHide();
}

void AtomConversionPopUpViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void AtomConversionPopUpViewModel::ShowCharacters() {
  const auto tuneUps = The<TuneUpsFacade>();
  std::vector<AtomCharacterTazoData> rows;
  for (const auto& character : _charactersWithExtraPieces) {
    const int32_t multiplier = tuneUps->GetAtomMultiplier(*character);
    if (multiplier <= 0 || !character->RegionData) continue;
    rows.push_back({character, multiplier, character->Pieces(), tuneUps->GetAtomMaterial(character->RegionData->Id())});
  }
  std::ranges::stable_sort(rows, {}, [](const AtomCharacterTazoData& row) {
    return std::pair(row.CharacterDataInfo->RegionData->Name(), -row.Multiplier);
  });
  TazoList = std::move(rows);
}

void AtomConversionPopUpViewModel::ShowAtoms() {
  std::vector<AtomResultData> atoms;
  for (const AtomCharacterTazoData& row : TazoList.Value()) {
    if (!row.Material) continue;
    auto atom = std::ranges::find(atoms, row.Material, &AtomResultData::Material);
    if (atom == atoms.end()) {
      atoms.push_back({The<TuneUpsFacade>()->GetLocalizedRegionName(row.Material->Id()), row.Material});
      atom = atoms.end() - 1;
    }
    atom->Quantity += row.Multiplier * row.ExtraCharacterPieces;
  }
  std::ranges::stable_sort(atoms, {},
                           [](const AtomResultData& atom) { return std::pair(-atom.Quantity, atom.RegionName); });
  AtomsResultList = std::move(atoms);
}

}  // namespace Quib
