/*
 * Shows the coming evolutions of the character selected in CollectionFacade. OnShow first draws an
 * empty list, then requests the progress; HandleProgress puts the first evolution on the large
 * card and the others in the row. The large card is driven by hand through ShowNext. When it
 * reports a finished evolution, the list is fetched again and the next one moves up.
 */
#include "source/Features/Characters/Evolution/CharacterEvolutionViewModel.h"

#include "protocol/tune_ups.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/Evolution/CharacterEvolutionItemViewModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

DESCRIBE(CharacterEvolutionViewModel, ViewModel, AllTuneUpsCompleted, CharacterName, Skin, LaterEvolutions,
         NextEvolutionViewModel);

// Asked again at each step instead of being stored, so a late answer is matched with the present
// selection. Null if no character is selected.
static std::shared_ptr<CharacterDataInfo> Selected() { return The<CollectionFacade>()->GetSelectedCharacterInfo(); }

void CharacterEvolutionViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&CharacterEvolutionViewModel::HandleFinishCharacterEvolutionMessage>(this);
  // The configuration may arrive after OnShow, which then couldn't add the materials to the top
  // bar.
  The<TuneUpsFacade>()->RequestAdvTuneUpCfgFinished().Add(
      Engine::Bind<&CharacterEvolutionViewModel::UpdateTopBarForCurrentCharacter>(this));
}

void CharacterEvolutionViewModel::OnShow() {
  ViewModel::OnShow();
  const auto character = Selected();
  if (!character) return The<BackButtonFacade>()->GoBack();  // a link opens the screen without a character
  CharacterName = GetLocalizedCharacterName(character->GameItem->Name());
  // Takes away the cards of the previous character while the request runs. The empty list also
  // sets AllTuneUpsCompleted to true, so the next line has to come after it.
  HandleProgress({});
  // At evolution 3 of 6 this turns the flag back to false.
  AllTuneUpsCompleted = character->Evolution() >= character->MaxEvolution();  // until the list arrives
  CharacterEvolutionItemViewModel::LetScroll(true);  // an interrupted evolution has left it off
  FetchEvolutionProgress();
  UpdateTopBarForCurrentCharacter();
}
void CharacterEvolutionViewModel::OnHide() {
  ViewModel::OnHide();
  // Also stops an evolution that is still playing on the large card, through the card's OnHide.
  ShowNext(nullptr);
  _topBar = nullptr;
}

void CharacterEvolutionViewModel::FetchEvolutionProgress() {
  if (const auto character = Selected()) {
    The<CharacterFacade>()->GetEvolutionProgress(character->GameItemId(),
                                                 Engine::Bind<&CharacterEvolutionViewModel::HandleProgress>(this));
  }
}

void CharacterEvolutionViewModel::HandleProgress(const Evolutions& evolutions) {
  const auto character = Selected();
  // The answer may come after the screen has closed; drawing then would activate the card again.
  if (!IsShown() || !character) return;
  AllTuneUpsCompleted = evolutions.empty();
  const auto& skinUnlock = evolutions.empty() ? std::nullopt : evolutions[0]->SkinUnlock;
  // Without a new skin this is the look at the character's present evolution.
  Skin = skinUnlock.value_or(
      CharacterSkinInfo{character->GameItem, character->GameItem->RetrieveSkinIndex(character->Evolution())});
  ShowNext(evolutions.empty() ? nullptr : evolutions[0]);
  // From evolutions 4, 5 and 6 the large card takes 4, and 5 and 6 remain here.
  LaterEvolutions = evolutions.empty() ? evolutions : Evolutions(evolutions.begin() + 1, evolutions.end());
}

void CharacterEvolutionViewModel::ShowNext(const std::shared_ptr<EvolutionModel>& evolution) {
  auto& card = *NextEvolutionViewModel;
  // Has to come before SetData: OnHide drops the card's model and would take the new one with it.
  // It also stops the old card's routines.
  if (card.IsShown()) card.OnHide();
  card.Owner().SetActive(evolution != nullptr);
  if (!evolution) return;
  card.SetData(evolution);
  card.OnShow();
}

// Shows gold and the materials of advanced evolutions in the top bar.
void CharacterEvolutionViewModel::UpdateTopBarForCurrentCharacter() {
  const auto tuneUps = The<TuneUpsFacade>();
  const auto character = Selected();
  // Runs from OnShow, after an evolution and when the configuration arrives, so it checks for
  // itself that the screen shows and the configuration can be used.
  if (!IsShown() || !character || !tuneUps->IsAdvTuneUpAvailable()) return;
  std::vector<TopBarPreviewFacade::DynamicItem> materials;
  // The atom material depends on the region, so a character without one gets only the other
  // materials.
  const auto atom = character->RegionData ? tuneUps->GetAtomMaterial(character->RegionData->Id()) : nullptr;
  if (atom) materials.push_back({atom->Id(), {}});
  for (const std::string& id : tuneUps->AdvancedTuneUpsConfig().Config->OtherMaterials) materials.push_back({id, {}});
  // Kept in a member so that the items stay in the top bar until OnHide lets go of them.
  _topBar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gold}, std::move(materials));
}

}  // namespace Quib
