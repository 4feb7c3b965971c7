#include "source/Features/Teams/Selection/TeamSelectionActivatorViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TeamSelectionActivatorViewModel, InitializableViewModel, EnableAttackScreen, EnableDefenseScreen,
         EnableCreateScreen, _attackScreen, _defenseScreen, _createScreen);

void TeamSelectionActivatorViewModel::Initialize() {
  InitializableViewModel::Initialize();
  for (const auto& character : The<GameItemFacade>()->GetGameItemsByType<GICharacter>(GameItemType::Character)) {
    _taggedCharacterIds.push_back(character->Id());
  }
  for (const auto& screen : {_attackScreen, _defenseScreen, _createScreen}) screen->InitializeScreen();
}

static const char* StateOf(EBattleApproach approach) {
  if (approach == EBattleApproach::Attack) return TeamsStates::SET_ATTACKERS;
  return approach == EBattleApproach::Defense ? UIStateConstants::SET_DEFENDERS : TeamsStates::TEAM_EDITOR;
}

void TeamSelectionActivatorViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto selection = The<TeamSelectionFacade>();
  const auto& context = selection->CurrentContext();
  if (!context || !UIManagerUtils::IsAtOneOfTheseStates({StateOf(context->BattleApproach())}))
    // The screen was opened although no mode needs a team.
    return Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME);
  const auto tags = The<CharacterHighlightedTagManager>();
  tags->SetLockState(false);
  if (context->HighlightedTags.empty()) {
    tags->ClearHighlightedTags(*this);
  } else {
    tags->SetHighlightedTags(*this, context->HighlightedTags);
    tags->SetLockState(true);
  }

  const EBattleApproach approach = context->BattleApproach();
  EnableAttackScreen = approach == EBattleApproach::Attack;
  EnableDefenseScreen = approach == EBattleApproach::Defense;
  EnableCreateScreen = approach == EBattleApproach::None;
  _currentScreen = EnableAttackScreen ? _attackScreen : EnableDefenseScreen ? _defenseScreen : _createScreen;
  _currentScreen->SetScreenData(context);
  _currentScreen->OnScreenShow();
  selection->OnScreenReady();
}

void TeamSelectionActivatorViewModel::OnHide() {
  InitializableViewModel::OnHide();
  The<CharacterHighlightedTagManager>()->ClearHighlightedTags(*this);
  if (_currentScreen) _currentScreen->OnScreenHide();
}

}  // namespace Quib
