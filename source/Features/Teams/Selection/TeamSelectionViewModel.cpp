#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Teams/Selection/TeamSelectionAnalytics.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Morvent::UIManager;
using Self = TeamSelectionViewModel;

DESCRIBE(TeamSelectionViewModel, ViewModel, CanClick, IsBlockedByMandatoryRule, CanHeal, TeamSelectionKind, Title,
         MainDescription, StillMissing, SlotRules, TournamentTimer, HasTimer, HasHealing, HasInfo, CoverImage,
         CoverColor, HasTotem, IsLoadingTotemImage, ShowRegionBanner, TotemImage, TotemImageMask, FinishSelection,
         OpenCharacterSelectionPopup, OpenCharacterHealPopup, OnTotemClick);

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
    change(selection->OnHealthChanged, Engine::Bind<&Self::HandleHealth>(this));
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
  if (_context) ShowMode();
  ShowBanner(true);
}

void TeamSelectionViewModel::ShowMode() {
  TeamSelectionKind = std::max(int32_t(_context->TeamSelectionKind) - int32_t(ETeamSelectionKind::Bank), 0);
  Title = _context->MatchTitle;
  HasInfo = bool(_context->OpenInfo);
  HandleArt({});
  _art = _context->ShowArt(Engine::Bind<&Self::HandleArt>(this));
  _topBar = nullptr;
  if (const auto& ids = _context->TopBarItems) {
    std::vector<TopBarPreviewFacade::DynamicItem> items;
    for (const std::string& id : *ids) items.push_back({id});
    _topBar = The<TopBarPreviewFacade>()->Hold({}, std::move(items));
  }
  const int64_t end = _context->EndsAt();
  HasTimer = end > 0;
  if (HasTimer) _clock.Set(end);
}

// The rows are set again, because a list drops them while it is hidden.
void TeamSelectionViewModel::ShowBanner(bool state) {
  ShowRegionBanner = state;
  SlotRules.Clear();
  if (state && _context && _context->Restrictions) SlotRules = _context->Restrictions->SlotRuleLocalizations;
}

void TeamSelectionViewModel::OnScreenHide() {
  TeamSelectionAnalytics::TrackScreen();
  ForEachListener([](auto& event, const auto& listener) { event.Remove(listener); });
  The<TeamSelectionFacade>()->HideEditor();
  _topBar = _art = nullptr;
  _totem.Unload();
  HasTotem = false;
  _clock.Clear();
  ViewModel::OnHide();
}
void TeamSelectionViewModel::HandleDisable() {
  _clock.Clear();
  ViewModel::HandleDisable();
}

// ---- Whether the team can be confirmed

void TeamSelectionViewModel::UpdateSelectionBindings() {
  const auto selection = The<TeamSelectionFacade>();
  const Team& team = *selection->GetPlayerTeam();
  const int32_t missing = selection->GetMinCharactersPerTeam() - team.GetNumberOfCharacters();
  CanClick = missing <= 0;
  StillMissing = CanClick ? "" : Localized("team_still_missing", missing);
  IsBlockedByMandatoryRule = selection->IsBlockedByMandatoryRules();
  if (!_context) return;
  MainDescription = _context->Description();

  const auto health = _context->HealthOf(team);
  CanHeal = health && health->CanBeHealed;
  HasHealing = CanHeal || (health && CanClick);  // otherwise its place shows how many characters are missing
  if (CanHeal) StillMissing = "";
  if (health && !health->CanFight) {
    IsBlockedByMandatoryRule = true;
    MainDescription = "ui_text_team_select_screen_heal_message";
  }
  if (CanHeal && std::exchange(_context->OpenHealPopupAutomatically, false)) OpenCharacterHealPopup();
}
void TeamSelectionViewModel::HandleHealth() {
  if (IsActiveAndEnabled()) UpdateSelectionBindings();
}

void TeamSelectionViewModel::FinishSelection() {
  Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, [this] { Finish(/*isConfirmed=*/false); }), this);
}
void TeamSelectionViewModel::HandleConfirmation(const AssignConfirmationMessage&) { Finish(/*isConfirmed=*/true); }

bool TeamSelectionViewModel::MustConfirm(bool isConfirmed) const {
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
void TeamSelectionViewModel::OnTotemClick() {
  if (_context) _context->OpenInfo();
}
void TeamSelectionViewModel::HandleTimeOut() {
  if (!_context) return;
  const bool isSent = UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01);
  if (!isSent) return _context->OnTimeOut();
  // The team is already sent, so the server decides; if it refuses, OnTimeOut is called then.
  _clock.Set(The<GlobalTimeFacade>()->ServerTime() + 1000);
}

// ---- Pictures

// If a picture can't be loaded, the screen is shown without it.
void TeamSelectionViewModel::HandleArt(const TeamSelectionArt& art) {
  CoverImage = art.Cover;
  CoverColor = art.CoverColor;
  TotemImageMask = art.TotemMask;
  HasTotem = art.HasTotem;
  _totem.Unload();
  TotemImage = nullptr;
  IsLoadingTotemImage = !art.TotemPath.empty();
  if (art.TotemPath.empty()) return;
  _totem.OnAssetLoaded = Engine::Bind(this, [this](const Engine::Ref<Engine::Texture>& image) {
    TotemImage = image;
    IsLoadingTotemImage = false;
  });
  _totem.Load(art.TotemPath);
}

}  // namespace Quib
