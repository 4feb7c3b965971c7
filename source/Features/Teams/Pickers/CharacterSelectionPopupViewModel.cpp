#include "source/Features/Teams/Pickers/CharacterSelectionPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = CharacterSelectionPopupViewModel;

DESCRIBE(CharacterSelectionPopupViewModel, InitializableViewModel, CharacterRows, TeamsList, IsOnTeamTab, DisplayTabs,
         IsOnTeamEditor, NoTeamAvailable, EnableRestrictionText, EnableCapText, RestrictionText, CapText,
         OnToonTabClicked, OnTeamsTabClicked, OnToggleManageClicked, ClosePopup);

static bool HasTabs() {
  const bool isEdited = The<TeamSelectionFacade>()->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  return The<TeamTabsFacade>()->IsTeamTabsAvailable() && !isEdited;
}

void CharacterSelectionPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto selection = The<TeamSelectionFacade>();
  // There is no slot to fill.
  if (selection->CurrentTeamSelectionKind() == ETeamSelectionKind::None) return Quib::ClosePopup(*this);
  const auto tabs = The<TeamTabsFacade>();
  IsOnTeamTab = UIManagerUtils::IsAtUIState(TeamsStates::CHARACTER_SELECTION_TEAMS_POPUP);
  IsOnTeamEditor = selection->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  DisplayTabs = HasTabs();
  selection->OnApplyFilter.Add(Engine::Bind<&Self::HandleFilter>(this));
  tabs->OnPlayerTeamsUpdated.Add(Engine::Bind<&Self::HandleTeams>(this));
  Morvent::MessageRouter::AddListener<CharacterListSortOption>(Engine::Bind<&Self::HandleOrder>(this));
  DescribeStage();
  ShowTab();
}

void CharacterSelectionPopupViewModel::OnHide() {
  Morvent::MessageRouter::RemoveListener<CharacterListSortOption>(Engine::Bind<&Self::HandleOrder>(this));
  if (const auto tabs = The<TeamTabsFacade>()) {
    tabs->OnPlayerTeamsUpdated.Remove(Engine::Bind<&Self::HandleTeams>(this));
    if (tabs->IsTeamTabsAvailable()) tabs->SaveTeams();
  }
  if (const auto selection = The<TeamSelectionFacade>()) {
    selection->OnApplyFilter.Remove(Engine::Bind<&Self::HandleFilter>(this));
    selection->OnBannerState.Raise(true);
  }
  CharacterRows = TeamsList = RecyclerContext();
  InitializableViewModel::OnHide();
}

// If no character was picked, the old one returns to the slot.
void CharacterSelectionPopupViewModel::ClosePopup() {
  The<TeamSelectionFacade>()->RecoverLastSelectedCharacter();
  UIManager::Instance().DisableLayer(UILayerConstants::CHARACTER_SELECTION_POPUP);
}

// ---- The rules of the stage

// Rules without room for another character are struck through.
static std::string Describe(const StageRestrictions& restrictions) {
  std::string line;
  for (const GISlotRuleLocalization& rule : restrictions.SlotRuleLocalizations) {
    const std::string text = Localized(rule.LocKey);
    const bool isOpen = The<TeamSelectionFacade>()->HasAvailableRelatedRule(rule.RelatedRules);
    line += (line.empty() ? "" : " | ") + (isOpen ? text : "<color=red><s></color>" + text + "</s>");
  }
  return line;
}

void CharacterSelectionPopupViewModel::DescribeStage() {
  const auto& context = The<TeamSelectionFacade>()->CurrentContext();
  const auto restrictions = context ? context->Restrictions : nullptr;
  const auto stats = context ? context->PredefinedStats : nullptr;
  EnableRestrictionText = restrictions && !restrictions->SlotRuleLocalizations.empty();
  if (EnableRestrictionText) RestrictionText = Describe(*restrictions);
  const std::string cap = stats ? stats->GetDescription(*The<LocalizationService>(), false) : "";
  EnableCapText = cap.find_first_not_of(" \n") != std::string::npos;
  if (EnableCapText) CapText = cap;
}

// ---- The two tabs

void CharacterSelectionPopupViewModel::OnToonTabClicked() {
  if (!IsOnTeamTab) return;
  IsOnTeamTab = false;
  ShowTab();
  UIManager::Instance().ChangeState(TeamsStates::CHARACTER_SELECTION_POPUP);
}
void CharacterSelectionPopupViewModel::OnTeamsTabClicked() {
  if (IsOnTeamTab) return;
  IsOnTeamTab = true;
  ShowTab();
  UIManager::Instance().ChangeState(TeamsStates::CHARACTER_SELECTION_TEAMS_POPUP);
}

void CharacterSelectionPopupViewModel::ShowTab() {
  if (IsOnTeamTab) {
    HandleTeams({});
  } else {
    ListCharacters(ERecyclerListBehavior::Reset);
  }
}

// The team's characters come first in the list.
void CharacterSelectionPopupViewModel::ListCharacters(ERecyclerListBehavior behavior) {
  const auto selection = The<TeamSelectionFacade>();
  auto others = selection->CurrentStrategy().GetSelectableCharacterAttributes();
  selection->Sort(others);
  TeamSelectionStrategy::Strengths characters = selection->GetPlayerTeam()->GetCharactersAttributeData();
  std::erase(characters, nullptr);
  characters.insert(characters.end(), others.begin(), others.end());
  CharacterRows = RecyclerContext{.Elements = std::move(characters), .Behavior = behavior};
}
void CharacterSelectionPopupViewModel::HandleOrder(const CharacterListSortOption&) { HandleFilter(); }
void CharacterSelectionPopupViewModel::HandleFilter() {
  if (!IsOnTeamTab) ListCharacters(ERecyclerListBehavior::KeepPositionOnUpdate);
}

void CharacterSelectionPopupViewModel::HandleTeams(const Teams&) {
  if (HasTabs()) DisplayTabs = true;  // the player may open the popup before the server has sent the saved teams
  if (!IsOnTeamTab || !DisplayTabs) return;
  auto teams = The<TeamTabsFacade>()->GetTeamManageContexts(EManageContext::Restricted, false);
  NoTeamAvailable = teams.empty();
  TeamsList = RecyclerContext{.Elements = std::move(teams), .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
}

}  // namespace Quib
