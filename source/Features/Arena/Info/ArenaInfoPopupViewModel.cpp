#include "source/Features/Arena/Info/ArenaInfoPopupViewModel.h"

#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/Info/TournamentClock.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaInfoPopupViewModel, ReturnableTabControllerViewModel, RulesTabActive, SpecialMechanicsTabActive,
         RewardsTabActive, RequirementsTabActive, MilestonesTabActive, HasMilestones, ShowTimer, BgColor, RibbonColor,
         TitleLocKey, Timer, TimerLabel, OnRulesTabClicked, OnSpecialMechanicsTabClicked, OnRewardsTabClicked,
         OnMilestonesTabClicked, OnRequirementsTabClicked, DismissPopup);

using Morvent::UIManager;
using Tab = EArenaInfoPopupTab;

void ArenaInfoPopupViewModel::SetData(const Engine::Any& data) {
  ReturnableTabControllerViewModel::SetData(data);
  const auto* context = data.As<ArenaInfoPopupContext>();
  _popupData = context ? *context : ArenaInfoPopupContext();
  RibbonColor = BgColor = Engine::Color{1, 1, 1, 0};  // hides the last tournament's colours
  if (!_popupData.ArenaInfo) return;
  _art.Load(*_popupData.ArenaInfo, Engine::Bind(this, [this](const ArenaTournamentAssets& art) {
    RibbonColor = art.RibbonColor;
    BgColor = art.ArenaInfoBgColor;
  }));
}

void ArenaInfoPopupViewModel::OnShow() {
  const int32_t previous = std::exchange(_previousActiveTabIds, 0);
  startTabId = previous != 0 ? previous : int32_t(_popupData.TargetTab);
  ReturnableTabControllerViewModel::OnShow();
  UIManager::Instance().OnBeforeViewStateChange.Add(
      Engine::Bind<&ArenaInfoPopupViewModel::HandleStateWillChange>(this));
  if (!_popupData.ArenaInfo) return;
  TitleLocKey = _popupData.ArenaInfo->TitleLocKey();
  const TournamentClock clock(*_popupData.ArenaInfo);
  ShowTimer = clock.IsShown;
  TimerLabel = clock.Label;
  if (!The<QuibStateManager>()->IsInVadovState()) _clock.Set(clock.End);  // a battle may outlast it
}

void ArenaInfoPopupViewModel::OnHide() {
  ReturnableTabControllerViewModel::OnHide();
  TimerLabel = TitleLocKey = "";
  _clock.Clear();
  _art.Unload();
  UIManager::Instance().OnBeforeViewStateChange.Remove(
      Engine::Bind<&ArenaInfoPopupViewModel::HandleStateWillChange>(this));
}

// If another popup replaces this one for a while, its tab is remembered.
void ArenaInfoPopupViewModel::HandleStateWillChange(const std::string&, const std::string& next, int32_t layer,
                                                    const Engine::Any&) {
  if (layer != UILayerConstants::ARENA_INFO_POPUP_LAYER) return;
  _previousActiveTabIds = next == Morvent::StateEntry::EmptyStateName ? 0 : GetActiveTabIds();
}

std::string ArenaInfoPopupViewModel::_infoPopupUiState() const { return ArenaStates::ARENA_TOURNAMENT_INFO_POPUP; }
std::string ArenaInfoPopupViewModel::_backtrackUiState() const { return CharactersStates::COLLECTION_STATS; }

// ---- Pages

Engine::Any ArenaInfoPopupViewModel::GetContext() {
  return ArenaInfoPopupContext{_popupData.ArenaInfo, Tab(GetActiveTabIds())};
}
Engine::Any ArenaInfoPopupViewModel::GetContext(int32_t) { return _popupData.ArenaInfo; }

void ArenaInfoPopupViewModel::ActivateTabs(int32_t tabId) {
  const auto isWanted = [tabId](Tab tab) { return IsActiveTabId(int32_t(tab), tabId); };
  RulesTabActive = isWanted(Tab::Rules);
  SpecialMechanicsTabActive = isWanted(Tab::SpecialMechanics);
  RewardsTabActive = isWanted(Tab::Rewards);
  RequirementsTabActive = isWanted(Tab::Requirements);
  MilestonesTabActive = isWanted(Tab::Milestones);
  HasMilestones = _popupData.ArenaInfo && !_popupData.ArenaInfo->Milestones.empty();
  ReturnableTabControllerViewModel::ActivateTabs(tabId);
}

void ArenaInfoPopupViewModel::OnRulesTabClicked() { ActivateTabs(int32_t(Tab::Rules)); }
void ArenaInfoPopupViewModel::OnSpecialMechanicsTabClicked() { ActivateTabs(int32_t(Tab::SpecialMechanics)); }
void ArenaInfoPopupViewModel::OnRewardsTabClicked() { ActivateTabs(int32_t(Tab::Rewards)); }
void ArenaInfoPopupViewModel::OnMilestonesTabClicked() { ActivateTabs(int32_t(Tab::Milestones)); }
void ArenaInfoPopupViewModel::OnRequirementsTabClicked() { ActivateTabs(int32_t(Tab::Requirements)); }

void ArenaInfoPopupViewModel::DismissPopup() { ClosePopup(*this); }

}  // namespace Quib
