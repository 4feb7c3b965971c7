#include "source/Features/AllianceWars/Enlistment/AllianceWarsEnlistViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsEnlistViewModel, WarPanelViewModel, ShowMessage, ShowEnlistButton, MessageTitle,
         MessageDescription, IsOnTime, OnEnlistButtonPressed, OpenWarOverview, _enlistEndMessage);

using Key = AllianceWarsConstants;
using Morvent::UIManager;
using enum EAllianceWarsEnlistViewState;

static void ShowIsland(bool isShown) {
  if (const auto controller = AllianceWarsStateController::GetInstance()) controller->SetActiveIslandElements(isShown);
}

void AllianceWarsEnlistViewModel::OnShow() {
  static constexpr float refreshSeconds = 90;  // another member may enlist the alliance
  ShowIsland(false);
  WarPanelViewModel::OnShow();
  The<AllianceWarsFacade>()->OnPhaseChangedEvent.Add(Engine::Bind<&AllianceWarsEnlistViewModel::OnPhaseChanged>(this));
  _forceEvaluateExecution = TimedExecution::StartNew(
      TimedExecution::Callback(Engine::Bind<&AllianceWarsEnlistViewModel::ForceEvaluation>(this)), refreshSeconds);
}

void AllianceWarsEnlistViewModel::OnHide() {
  TimedExecution::Clear(_forceEvaluateExecution);
  The<AllianceWarsFacade>()->OnPhaseChangedEvent.Remove(
      Engine::Bind<&AllianceWarsEnlistViewModel::OnPhaseChanged>(this));
  WarPanelViewModel::OnHide();
  ShowIsland(true);
}

void AllianceWarsEnlistViewModel::ForceEvaluation() {
  if (The<AllianceWarsFacade>()->IsEnlistmentPhase()) The<AllianceWarsFacade>()->Evaluate({}, {}, true);
}

// ---- The state of the enlistment

static EAllianceWarsEnlistViewState ViewState() {
  const auto wars = The<AllianceWarsFacade>();
  if (wars->isAllianceEnlisted()) return Enlisted;
  if (!wars->HasMinimumAptPlayersInAlliance()) return EnlistUnavailable;
  return The<AllianceFacade>()->IsOfficerOrHigherRole() ? CanEnlistTheAlliance : CannotEnlistTheAlliance;
}

void AllianceWarsEnlistViewModel::UpdateView() {
  const auto wars = The<AllianceWarsFacade>();
  IsOnTime = wars->IsEnlistmentPhase() || wars->isAllianceEnlisted();
  Show(_enlistments.IsAnyPending() ? Enlisted : ViewState());
}

void AllianceWarsEnlistViewModel::Show(EAllianceWarsEnlistViewState state) {
  static const std::map<EAllianceWarsEnlistViewState, std::pair<Key::Text, Key::Text>> messages{
      {EnlistUnavailable,
       {Key::ALLIANCE_WARS_LABEL_ENLIST_UNAVAILABLE_TITLE, Key::ALLIANCE_WARS_LABEL_ENLIST_UNAVAILABLE_DESCRIPTION}},
      {CannotEnlistTheAlliance,
       {Key::ALLIANCE_WARS_LABEL_WAITING_FOR_ENLISTMENT, Key::ALLIANCE_WARS_LABEL_ROLE_CANNOT_ENLIST}},
      {Enlisted, {Key::ALLIANCE_WARS_LABEL_ALLIANCE_ENLISTED, Key::ALLIANCE_WARS_LABEL_ENLISTED_DESCRIPTION}}};
  const auto message = messages.find(state);
  ShowMessage = message != messages.end();
  ShowEnlistButton = state == CanEnlistTheAlliance;
  if (!ShowMessage) return;
  MessageTitle = Localized(message->second.first);
  MessageDescription = Localized(message->second.second);
}

static void GoHome() { UIManager::Instance().ChangeState(UIStateConstants::HOME); }

void AllianceWarsEnlistViewModel::OnPhaseChanged(const std::shared_ptr<AllianceWarsEventData>&, EAllianceWarsPhase) {
  UpdateView();
  if (!IsOnTime) _enlistEndMessage.ShowMessageBox(&GoHome, &GoHome);
}

// ---- The buttons

// The alliance shows as enlisted at once. If the server refuses, the view is corrected.
void AllianceWarsEnlistViewModel::OnEnlistButtonPressed() {
  const auto mark = _enlistments.Begin();
  if (!mark) return;
  const auto end = [this, mark] {
    mark.Release();
    UpdateView();
  };
  UpdateView();
  The<AllianceWarsFacade>()->Enlist(Engine::Bind(this, end),
                                    Engine::Bind(this, [end](const Client::ErrorResponse*) { end(); }));
}

void AllianceWarsEnlistViewModel::OpenWarOverview() {
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_OVERVIEW, EAllianceOverviewTabs::WarRules);
}

}  // namespace Quib
