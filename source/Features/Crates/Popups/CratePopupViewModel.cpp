#include "source/Features/Crates/Popups/CratePopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/OpenCrateContextData.h"
#include "source/Features/Crates/Popups/CrateFigure.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Inbox/InboxStates.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Game/Analytics/AnalyticsEvents.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CratePopupViewModel, CratePopupBaseViewModel, DiscardInteract, OpenInteract, TopPanelMessage, OpenInstantCrate,
         DiscardCrate, Postpone);

using Morvent::UIManager;
using State = UIStateConstants;
using Layer = UILayerConstants;

void CratePopupViewModel::Initialize() {
  CratePopupBaseViewModel::Initialize();
  ListenWhileShown<&CratePopupViewModel::HandleReset>(this);
}

void CratePopupViewModel::SetData(const Engine::Any& data) {
  CratePopupBaseViewModel::SetData(data);
  _openCrateContextData = data.TryShare<OpenCrateContextData>();
}

void CratePopupViewModel::OnShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure(SnappinessAction::OpenCratePopup);
  CratePopupBaseViewModel::OnShow();
  SetFields(false);
  if (!_currentCrate && !CrateOpening) ClosePopup(*this);  // a link has opened the popup without a crate
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&CratePopupViewModel::HandleStateChanged>(this));
}
void CratePopupViewModel::OnHide() {
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&CratePopupViewModel::HandleStateChanged>(this));
  _openCrateContextData = nullptr;
  CratePopupBaseViewModel::OnHide();
}

// ---- The shown crate: one that opens, otherwise one that needs a place

void CratePopupViewModel::SetFields(bool) {
  ShowCurrentCrate(The<CrateFacade>()->NewCrate);
  DiscardInteract = OpenInteract = true;
  TopPanelMessage = _currentCrate ? Localized("ui_text_stole_crate_from_bot") : "";
  GenerateBanksList();
  if (OpenPendingCrate()) return;
  _crate->Show(WaitingCrate(), true);
  StartRoutine(EndMeasure());
  ShowBanks();
}

Engine::Routine CratePopupViewModel::EndMeasure() {
  co_await Engine::Until([this] { return !_crate->IsLoading(); });
  AnalyticsManager::Instance().EndSnappinessMeasure(SnappinessAction::OpenCratePopup);
}

void CratePopupViewModel::GenerateBanksList() {
  CheckCrateDefendersRestrictions();
  CratePopupBaseViewModel::GenerateBanksList(WaitingCrate());
}

bool CratePopupViewModel::OpenPendingCrate() {
  if (_openCrateContextData && (_openCrateContextData->IsOpening || !_openCrateContextData->Rewards.empty())) {
    OpenFromContext();
    return true;
  }
  const auto crates = The<CrateFacade>();
  if (const auto unseen = crates->TakeUnseenCrates(); unseen.Opened) {
    StartOpening({.Crate = unseen.Opened->GameItem, .IsOwn = true});
    Reveal(The<RewardInjection>()->GetUpdatedRewards(unseen.Opened->PlayerItemId(), unseen.Drops));
    return true;
  }
  if (!crates->OpeningCrate) return false;
  StartOpening({.Crate = crates->OpeningCrate->GameItem, .IsOwn = true});
  return true;
}

void CratePopupViewModel::OpenFromContext() {
  const OpenCrateContextData& context = *_openCrateContextData;
  StartOpening(
      {.Crate = context.CrateItem, .Model = context.CrateTemplate, .IsOwn = true, .HasWonIt = context.VadovWonCrateFx});
  if (!context.CrateItem) OpenedTitle = context.Title;
  if (!context.CrateItem || context.Rewards.empty()) return Reveal(context.Rewards);
  RequestEventPoints(*context.CrateItem, context.Rewards);
}

// Shows the contents with the points that events add. If these aren't known in time, shows the contents without them.
void CratePopupViewModel::RequestEventPoints(const GICrate& crate, const Drops& drops) {
  const auto add = [this, drops](const RewardsFacade::Table& table) {
    Reveal(The<RewardInjection>()->GetUpdatedRewards(table->RewardId, drops));
  };
  StartRoutine(RevealAfter(2, drops));
  The<RewardsFacade>()->GetRewardHashInfo(crate.HashReference(), Engine::Bind(this, add),
                                          Engine::Bind(this, [this, drops] { Reveal(drops); }));
}
Engine::Routine CratePopupViewModel::RevealAfter(float seconds, Drops drops) {
  co_await Engine::Seconds(seconds);
  Reveal(drops);
}

// ---- The player's actions

void CratePopupViewModel::HandleLeaving(const UICrateAssignedMessage& message) {
  DiscardInteract = message.DiscardEnabled;
  OpenInteract = message.OpenEnabled;
}

void CratePopupViewModel::DiscardCrate() {
  if (_currentCrate && !_currentCrate->PlayerItemId().empty()) {
    The<CrateFacade>()->DiscardCrate(_currentCrate->PlayerItemId(), false);
  }
  UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
  UIManager::Instance().DisableLayer(Layer::NO_DEFENDERS_POPUP_LAYER);
  UIManager::Instance().ChangeState(State::HOME);
}

void CratePopupViewModel::Postpone() {
  The<CrateFacade>()->IsPostponed = true;
  UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
}

// If a crate of a bank was opened, the new crate still needs a place, so the popup stays.
void CratePopupViewModel::Close() {
  const bool isOver = CrateOpening && _isOwnCrateOpening;
  const auto context = std::exchange(_openCrateContextData, nullptr);
  CratePopupBaseViewModel::Close();
  if (isOver && context && !context->LeadsHome) return UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
  if (isOver) return Leave();
  SetFields(false);
}

void CratePopupViewModel::Leave() {
  UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
  switch (The<UiFlowFacade>()->CrateUiState()) {
    case UiStateHelper::CrateShop:
      if (const auto store = The<ShopFacade>()->CurrentStore()) UIStateResolver::GoToStore(store);
      return;
    case UiStateHelper::CratePopup:
      return UIManager::Instance().ChangeState(InboxStates::INBOX);
    default:
      return UIManager::Instance().ChangeState(State::HOME);
  }
}

// ---- Errors

void CratePopupViewModel::HandleRefusal() {
  EndOpening();
  _openCrateContextData = nullptr;
  StartRoutine(RefreshOffer());
}
Engine::Routine CratePopupViewModel::RefreshOffer() {
  co_await Engine::NextFrame();  // by then the CrateFacade knows that a bought crate needs a place
  SetFields(false);
}

void CratePopupViewModel::HandleReset(const ResetCrateStateMessage&) {
  EndOpening();
  SetFields(false);
}

// After an error message the popup closes; it comes back from the home screen. Contents that are already shown stay.
void CratePopupViewModel::HandleStateChanged(const std::string& previous, const std::string&, int32_t,
                                             const Engine::Any&) {
  if (IsRevealing() || (previous != State::ERROR && previous != State::MAINTENANCE_POPUP)) return;
  UIManager::Instance().DisableLayer(Layer::CRATE_POPUP_LAYER);
}

}  // namespace Quib
