#include "source/Features/Tower/Screen/EnduranceTowerCollectionViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Tower/EnduranceTowerAssets.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/Screen/EnduranceTowerStageContext.h"
#include "source/Features/Tower/TowerMessages.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerCollectionViewModel, ScrollableViewModel, EnduranceTowerName, Floors, _loadingTimeout);

// A link may open a tower that the player hasn't chosen. That one becomes the current tower, to which battles belong.
void EnduranceTowerCollectionViewModel::SetData(const Engine::Any& data) {
  ScrollableViewModel::SetData(data);
  const auto event = data.TryShare<EnduranceTowerEventInfo>();
  if (!event) return;
  _event = event;
  The<EnduranceTowerFacade>()->SetCurrentEnduranceTowerEventInfo(event);
}

void EnduranceTowerCollectionViewModel::ResetData(const Engine::Any& data) {
  const auto event = data.TryShare<EnduranceTowerEventInfo>();
  if (event && event != _event) ShowPart(*this, data);
}

void EnduranceTowerCollectionViewModel::Initialize() {
  ListenWhileShown<&EnduranceTowerCollectionViewModel::HandleFloor, &EnduranceTowerCollectionViewModel::HandleEnergies>(
      this);
}

void EnduranceTowerCollectionViewModel::OnShow() {
  ScrollableViewModel::OnShow();
  if (!_event) return The<BackButtonFacade>()->GoBack();  // a link without a tower has opened the screen
  const auto towers = The<EnduranceTowerFacade>();
  towers->OnEnduranceTowerCacheEvaluationUpdated.Add(
      Engine::Bind<&EnduranceTowerCollectionViewModel::HandleTowers>(this));
  _loading = UIManagerUtils::Lock(true);
  _following = towers->FollowState(_event->Id(), Engine::Bind<&EnduranceTowerCollectionViewModel::ApplyState>(this));
  HoldBar();
}

void EnduranceTowerCollectionViewModel::HoldBar() {
  _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem}, {EnergyCounter(_event->EnduranceTower->EnergyId)});
}
void EnduranceTowerCollectionViewModel::HandleEnergies(const EnergyCacheReadyMessage&) {
  if (_event) HoldBar();  // until now it couldn't show the tower's energy
}

void EnduranceTowerCollectionViewModel::OnHide() {
  The<EnduranceTowerFacade>()->OnEnduranceTowerCacheEvaluationUpdated.Remove(
      Engine::Bind<&EnduranceTowerCollectionViewModel::HandleTowers>(this));
  _bar = _following = _loading = nullptr;
  StopRoutine(_waitingForArt);
  Floors = {};
  _newestArt.Forget();
  _art = nullptr;
  AssetHandleHelper::Clear(_artHandle);
  _state = nullptr;
  _ownFloorId = _selectedFloorId = "";
  ScrollableViewModel::OnHide();
}

// The shown tower may have closed, or have other floors now.
void EnduranceTowerCollectionViewModel::HandleTowers() {
  const auto towers = The<EnduranceTowerFacade>();
  const auto events = towers->GetSortedActiveEventInfos();
  const auto isShown = [this](const auto& event) { return event->Id() == _event->Id(); };
  const auto found = std::ranges::find_if(events, isShown);
  if (found == events.end()) return Leave();
  if (*found == _event) return;
  _event = *found;
  towers->SetCurrentEnduranceTowerEventInfo(_event);
  _ownFloorId = "";  // the player's floor may have another index, so it is selected again
  if (!Floors->empty()) ShowFloors();
}

// Also closes the tower's popups, which would otherwise stay open and count down to 0.
void EnduranceTowerCollectionViewModel::Leave() {
  if (UIManagerUtils::IsAtAnyUIState(
          {TowerStates::ENDURANCE_TOWER_INFO_POPUP, TowerStates::ENDURANCE_FIRST_REWARDS_POPUP})) {
    Morvent::UIManager::Instance().DisableLayer(1);
  }
  EndEnergyOffer();
  The<BackButtonFacade>()->GoBack();
}

// ---- The player's state

void EnduranceTowerCollectionViewModel::ApplyState(const std::shared_ptr<EnduranceTowerState>& state) {
  if (!state) return Leave();
  const bool isFirst = !std::exchange(_state, state);
  if (!isFirst) return ShowFloors();
  if (!TryLastBattleAgain()) LoadArt();
}

// Opens the last stage again, if the player wants to repeat its battle. Returns false if this screen stays open: also
// when the player lacks the energy, and is offered some.
bool EnduranceTowerCollectionViewModel::TryLastBattleAgain() {
  const auto battles = The<EnduranceTowerBattleModeFacade>();
  if (!battles->ShouldAutoRedirectToLastBattle) return false;
  _loading = nullptr;
  const auto stage = battles->GetLastStageContext();
  battles->ReplayLastEnduranceTowerStage();
  return stage && battles->HasEnoughEnergy(*stage);
}

void EnduranceTowerCollectionViewModel::LoadArt() {
  const std::string& artId = _event->EnduranceTower->AssetsMap[EAssetType::Model];
  const auto showArt = [this](const AssetHandleRef& handle) {
    _art = handle->Asset().As<EnduranceTowerAssets>();
    ShowFloors();
  };
  _artHandle = The<AssetFacade>()->GetAssetByIdAsync(artId, _newestArt.MakeCallback(showArt));
  if (!_artHandle) return ShowFloors();  // the tower has no art, or the catalogue doesn't know it
  _waitingForArt = StartRoutine(StopWaitingForArt());
}

Engine::Routine EnduranceTowerCollectionViewModel::StopWaitingForArt() {
  co_await Engine::Seconds(_loadingTimeout);
  if (Floors->empty()) ShowFloors();
}

// ---- The floors

void EnduranceTowerCollectionViewModel::ShowFloors() {
  const EnduranceTowerInfo& tower = *_event->EnduranceTower;
  EnduranceTowerName = Localized(TextIn(tower.LocalizationKeysMap, "TITLE"));
  SelectOwnFloor();
  std::vector<std::shared_ptr<EnduranceTowerFloorContext>> floors{
      std::make_shared<EnduranceTowerFloorContext>(EnduranceTowerFloorContext{.EnduranceTowerAssets = _art})};
  for (const auto& floor : tower.Floors) {
    const int32_t index = floor->Index();
    floors.push_back(std::make_shared<EnduranceTowerFloorContext>(
        EnduranceTowerFloorContext{.FloorInfo = floor,
                                   .Locked = index > _state->CurrentFloorIndex,
                                   .IsCurrentFloor = index == _state->CurrentFloorIndex,
                                   .IsSelected = floor->Id == _selectedFloorId,
                                   .WonStages = WonStages(*_state, *floor),
                                   .EnduranceTowerAssets = _art}));
  }
  std::ranges::reverse(floors);
  Floors = std::move(floors);
  _loading = nullptr;
}

// Only when the player has reached a new floor: otherwise the floor that the player is looking at stays selected.
void EnduranceTowerCollectionViewModel::SelectOwnFloor() {
  const auto& floors = _event->EnduranceTower->Floors;
  const int32_t index = IndexOf(floors, _state->CurrentFloorId);
  if (index < 0 || _ownFloorId == floors[size_t(index)]->Id) return;
  _ownFloorId = floors[size_t(index)]->Id;
  Morvent::MessageRouter::RaiseMessage(FloorSelectedMessage{index, floors[size_t(index)]});
}

void EnduranceTowerCollectionViewModel::HandleFloor(const FloorSelectedMessage& message) {
  static constexpr float sizeWithoutArt = 250;
  _selectedFloorId = message.SelectedFloor->Id;
  const auto element = _art ? ElementOverride{_art->BackgroundMiddle.MinHeight, _art->CentralizationOffset}
                            : ElementOverride{sizeWithoutArt, sizeWithoutArt};
  CentralizeScrollRectOnChild(int32_t(_event->EnduranceTower->Floors.size()) - 1 - message.SelectedFloor->Index(),
                              element);
}

}  // namespace Quib
