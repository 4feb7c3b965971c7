#include "source/Features/Teams/Slots/SelectableCharacterButtonViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = SelectableCharacterButtonViewModel;
using State = ECharacterSelectionState;
using enum ECharacterSelectionState;

DESCRIBE(SelectableCharacterButtonViewModel, SelectionCharacterViewModel, CharacterName, SelectionState, IsAvailable,
         IsLocked, IsFavorite, IsSelected, ShowSelectedCheckMark, IsLastSelectedCharacter, Synergy,
         ShowSynergyBackground, ShowSynergyIcon, ShowNormalBackground, SelectCharacter, OnCharacterButtonHold);
DESCRIBE(RecommendableCharacterViewModel, SelectionCharacterViewModel, IsRecommended, IsBest);

void SelectableCharacterButtonViewModel::OnSceneStart() {
  SelectionCharacterViewModel::OnSceneStart();
  The<CollectionFacade>()->CharacterFavoriteStateChangedEvent.Add(Engine::Bind<&Self::UpdateFavoriteFlag>(this));
}

// ---- The character and the team

void SelectableCharacterButtonViewModel::HandleSelectionUpdated() {
  const auto character = Character();
  if (!character) return ClearBindings();
  const auto selection = The<TeamSelectionFacade>();
  const bool isLent = _data()->IsLent(), isOwned = character->Unlocked();
  const auto info = selection->GetCharacterSelectionInfo(character);
  const State state = isLent ? Selected : info ? info->State : BlockedByRules;
  CharacterName = GetLocalizedCharacterName(character->GameItem->Name());
  SelectionState = state;
  IsAvailable = isLent || (isOwned && (state == Available || state == Selected));
  IsLocked = !isLent && (!isOwned || state == BlockedByRules);
  IsSelected = state == Selected;
  IsLastSelectedCharacter = selection->IsLastSelectedCharacter(*character);
  ShowSelectedCheckMark = IsSelected && !IsLastSelectedCharacter;
  UpdateFavoriteFlag();
  UpdateSynergyValue(*character);
}

void SelectableCharacterButtonViewModel::UpdateFavoriteFlag() {
  const auto character = Character();
  IsFavorite = character && The<CollectionFacade>()->IsCharacterFavorite(character->GameItemId());
}

void SelectableCharacterButtonViewModel::UpdateSynergyValue(CharacterDataInfo& character) {
  Synergy = The<TeamSelectionFacade>()->GetSynergyManager()->GetReceivedAndGivenSynergyNumber(character.GameItemId(),
                                                                                              character.Evolution());
  ShowSynergyBackground = Synergy > 0 && !IsSelected && character.Unlocked();
  ShowSynergyIcon = (Synergy > 0 || IsLastSelectedCharacter) && !ShowSelectedCheckMark;
  ShowNormalBackground = !ShowSynergyBackground && !IsSelected;
}

// ---- Taps

bool SelectableCharacterButtonViewModel::ShowIfLent() const {
  if (!_data()->IsLent()) return false;
  UIManager::Instance().ChangeState(UIStateConstants::POPUP_ADVANCED_CHARACTER_INFO, _data());
  return true;
}

void SelectableCharacterButtonViewModel::SelectCharacter() {
  const auto character = Character();
  if (!character || ShowIfLent()) return;
  const auto selection = The<TeamSelectionFacade>();
  const bool isForSavedTeam = selection->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  const bool isChosen =
      isForSavedTeam ? selection->SelectCharacterForTeam(character) : selection->SelectCharacter(character);
  if (!isChosen) return ShowSelectionInfoTooltip(character);
  selection->OnSelectionUpdated.Raise();
  UIManager::Instance().DisableLayer(UILayerConstants::CHARACTER_SELECTION_POPUP);
}

void SelectableCharacterButtonViewModel::ShowSelectionInfoTooltip(const std::shared_ptr<CharacterDataInfo>& character) {
  const State state = SelectionState;
  Morvent::MessageRouter::RaiseMessage(ShowCharacterSelectionTooltipMessage{
      .CharInfo = character,
      .SelectionInfo = The<TeamSelectionFacade>()->GetCharacterSelectionInfo(character),
      .Position = Owner().Position(),
      .ShowTooltipExtraText = state == BlockedByRules || state == NotUnlocked || state == Selected ||
                              state == CrateDefender || state == AllianceWarsSelected});
}

void SelectableCharacterButtonViewModel::OnCharacterButtonHold() {
  const auto character = Character();
  if (character && !ShowIfLent()) The<TeamSelectionFacade>()->OpenCharacterDetailsScreen(character->GameItemId());
}

// ---- Recommendations of the stage

void RecommendableCharacterViewModel::HandleSelectionUpdated() {
  const auto character = Character();
  const auto* recommended =
      character ? The<TeamSelectionFacade>()->GetCharacterRecommendationInfo(character->GameItemId()) : nullptr;
  IsRecommended = recommended != nullptr;
  IsBest = recommended && recommended->IsBest;
}

}  // namespace Quib
