#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Teams/Selection/TeamSelectionAnalytics.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/TowerTeamSelection.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Morvent::UIManager;
using Self = TeamSelectionViewModel;

DESCRIBE(TeamSelectionViewModel, ViewModel, CanClick, IsBlockedByMandatoryRule, CanHeal, Title, MainDescription,
         StillMissing, SlotRules, CoverImage, CoverColor, HasTotem, IsLoadingTotemImage, ShowRegionBanner, TotemImage,
         TotemImageMask, FinishSelection, OpenCharacterSelectionPopup, OpenCharacterHealPopup);

static bool IsInTower() {
  return The<TeamSelectionFacade>()->CurrentTeamSelectionKind() == ETeamSelectionKind::EnduranceTower;
}

// ---- Showing and hiding

void TeamSelectionViewModel::InitializeScreen() { ListenWhileShown<&Self::HandleConfirmation>(this); }

void TeamSelectionViewModel::SetScreenData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _context = data.TryShare<TeamSelectionContext>();
}

template <class F>
void TeamSelectionViewModel::ForEachListener(F change) {
  if (const auto selection = The<TeamSelectionFacade>()) {
    change(selection->OnTeamCharacterChanged, Engine::Bind<&Self::UpdateSelectionBindings>(this));
    change(selection->OnBannerState, Engine::Bind<&Self::ShowBanner>(this));
  }
  if (const auto tower = The<EnduranceTowerFacade>()) {
    for (auto* news : {&tower->OnEnduranceTowerStatesUpdated, &tower->OnHealStarted, &tower->OnHealFailed}) {
      change(*news, Engine::Bind<&Self::UpdateTower>(this));
    }
  }
}

void TeamSelectionViewModel::OnScreenShow() {
  The<TeamSelectionFacade>()->ShowEditor();
  ViewModel::OnShow();
  ForEachListener([](auto& event, const auto& listener) {
    event.Remove(listener);  // removed first, so that it isn't added twice if the screen is shown twice
    event.Add(listener);
  });
  UpdateSelectionBindings();
  HoldTopBar();
  ShowBanner(true);
}

// The rows are set anew, because a list drops them while it is hidden.
void TeamSelectionViewModel::ShowBanner(bool state) {
  ShowRegionBanner = state;
  SlotRules.Clear();
  if (state && _context && _context->Restrictions) SlotRules = _context->Restrictions->SlotRuleLocalizations;
}

void TeamSelectionViewModel::OnScreenHide() {
  TeamSelectionAnalytics::TrackScreen();
  ForEachListener([](auto& event, const auto& listener) { event.Remove(listener); });
  The<TeamSelectionFacade>()->HideEditor();
  _topBar = nullptr;
  _art.Unload();
  _totem.Unload();
  ViewModel::OnHide();
}

// In the tower the bar on top shows the item that pays for healing.
void TeamSelectionViewModel::HoldTopBar() {
  _topBar = nullptr;
  if (!IsInTower()) return;
  std::vector<TopBarPreviewFacade::DynamicItem> items;
  const auto& event = The<EnduranceTowerFacade>()->GetCurrentEventInfo();
  const auto* price = event ? event->EnduranceTowerRules().MainReviveIngredientCurve.GetFirstItem() : nullptr;
  if (price) items.push_back({price->ItemId});
  _topBar = The<TopBarPreviewFacade>()->Hold({}, std::move(items));
}

// ---- Whether the team can be confirmed

void TeamSelectionViewModel::UpdateSelectionBindings() {
  const auto selection = The<TeamSelectionFacade>();
  const int32_t missing = selection->GetMinCharactersPerTeam() - selection->GetPlayerTeam()->GetNumberOfCharacters();
  CanClick = missing <= 0;
  StillMissing = CanClick ? "" : Localized("team_still_missing", missing);
  IsBlockedByMandatoryRule = selection->IsBlockedByMandatoryRules();
  if (_context && _context->Restrictions) MainDescription = _context->Restrictions->MandatorySlotRuleLocalization;
  if (!IsInTower()) return;

  const auto tower = The<EnduranceTowerFacade>();
  const Team& team = *selection->GetPlayerTeam();
  const bool isHurt = tower->IsSomeCharacterDead(team) || tower->IsSomeCharacterBeingHealed();
  if (isHurt) {
    IsBlockedByMandatoryRule = true;
    MainDescription = "ui_text_team_select_screen_heal_message";
  } else if (!_context || !_context->Restrictions) {
    MainDescription = "";
  }
  CanHeal = team.GetNumberOfCharacters() > 0 && !tower->AreAllCharactersAtFullHealth(team);
  const auto attack = std::dynamic_pointer_cast<EnduranceTowerSetAttackersContext>(_context);
  if (CanHeal && attack && std::exchange(attack->OpenHealPopupAutomatically, false)) OpenCharacterHealPopup();
}
void TeamSelectionViewModel::UpdateTower() {
  if (IsActiveAndEnabled() && IsInTower()) UpdateSelectionBindings();
}

void TeamSelectionViewModel::FinishSelection() {
  Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, [this] { Finish(/*isConfirmed=*/false); }), this);
}
void TeamSelectionViewModel::HandleConfirmation(const AssignConfirmationMessage&) { Finish(/*isConfirmed=*/true); }

bool TeamSelectionViewModel::AsksFirst(bool isConfirmed) const {
  if (isConfirmed || !The<TeamSelectionFacade>()->HasPossibleSelection()) return false;
  UIManager::Instance().ChangeState(TeamsStates::CONFIRMATION_POPUP);
  return true;
}

void TeamSelectionViewModel::OpenCharacterSelectionPopup() {
  UIManager::Instance().ChangeState(TeamsStates::CHARACTER_SELECTION_POPUP, _context);
}
void TeamSelectionViewModel::OpenCharacterHealPopup() {
  UIManager::Instance().ChangeState(TeamsStates::CHARACTER_HEAL_POPUP, _context);
}

// ---- Pictures

void TeamSelectionViewModel::ShowTournament(const ArenaTournamentInfo& tournament) {
  const auto& totem = tournament.ArenaSpecialMechanicsTotem;
  _totemImageId = totem ? totem->TotemImageId : "";
  _art.Load(tournament, Engine::Bind<&Self::HandleTournament>(this));
}
void TeamSelectionViewModel::HandleTournament(const ArenaTournamentAssets& art) {
  CoverImage = art.Cover;
  CoverColor = art.CoverColor;
  TotemImageMask = art.TotemMask;
  HasTotem = art.TotemMask != nullptr;
  ShowTotem(The<AssetFacade>()->GetAssetEnginePath(_totemImageId));
}

void TeamSelectionViewModel::ShowTotem(const std::string& imagePath) {
  _totem.Unload();
  if (imagePath.empty()) return;
  IsLoadingTotemImage = true;
  _totem.OnAssetLoaded = Engine::Bind(this, [this](const Engine::Ref<Engine::Texture>& image) {
    TotemImage = image;
    IsLoadingTotemImage = false;
  });
  _totem.Load(imagePath);
}

}  // namespace Quib
