#include "source/Features/Tower/Screen/EnduranceTowerFloorViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/Screen/EnduranceTowerInitialRewardsViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerStageContext.h"
#include "source/Features/Tower/Screen/EnduranceTowerTexts.h"
#include "source/Features/Tower/TowerMessages.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerFloorViewModel, EnduranceTowerPart, Stages, FloorTitle, _firstOffer, _lastOffer,
         _firstOfferPadding, _lastOfferPadding);

void EnduranceTowerFloorViewModel::Initialize() {
  ListenWhileShown<&EnduranceTowerFloorViewModel::HandleFloor, &EnduranceTowerFloorViewModel::HandleStore>(this);
}

void EnduranceTowerFloorViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  _following = The<EnduranceTowerFacade>()->FollowState(_data->Id(),
                                                        Engine::Bind<&EnduranceTowerFloorViewModel::ApplyState>(this));
}

void EnduranceTowerFloorViewModel::OnHide() {
  _following = nullptr;
  _floor = nullptr;
  _state = nullptr;
  FloorTitle = "";
  Stages = {};
  ShowPart(_firstOffer, {});
  ShowPart(_lastOffer, {});
  ViewModelOf::OnHide();
}

void EnduranceTowerFloorViewModel::ApplyState(const std::shared_ptr<EnduranceTowerState>& state) {
  _state = state;
  ShowFloor();
}
void EnduranceTowerFloorViewModel::HandleFloor(const FloorSelectedMessage& message) {
  if (_floor == message.SelectedFloor) return;
  _floor = message.SelectedFloor;
  ShowFloor();
}
void EnduranceTowerFloorViewModel::HandleStore(const StoreContextUpdate&) {
  if (!_floor || !_state) return;
  _stages.Behavior = ERecyclerListBehavior::KeepPositionOnUpdate;
  ShowOffer();
  Stages = _stages;
}

bool EnduranceTowerFloorViewModel::IsOwnFloor() const { return _floor->Index() == _state->CurrentFloorIndex; }

void EnduranceTowerFloorViewModel::ShowFloor() {
  if (!_floor || !_state) return;
  const int32_t floor = _floor->Index();
  std::vector<std::shared_ptr<EnduranceTowerStageContext>> stages;
  for (const auto& stage : _floor->Stages) {
    const int32_t index = int32_t(stages.size());
    stages.push_back(std::make_shared<EnduranceTowerStageContext>(
        EnduranceTowerStageContext{stage, StatusOf(*_state, floor, index), IsPendingClaim(*_state, floor, index)}));
  }
  RequestRewards();
  _stages = {.Elements = std::move(stages),
             .TargetIndex = IsOwnFloor() ? _state->CurrentStageIndex : 0,
             .Behavior = ERecyclerListBehavior::CenterAtTarget};
  ShowOffer();
  FloorTitle = EnduranceTowerTexts::NumberedTitle(_floor->LocalizationKeysMap, floor);
  Stages = _stages;
  ShowFirstRewards();
}

// The offer stands before the stages, or after them once the player has reached the last one. Floors above the player's
// have no offer.
void EnduranceTowerFloorViewModel::ShowOffer() {
  _stages.ExtraPadding = {};
  _stages.DeltaCenterPosition = {};
  ShowPart(_firstOffer, {});
  ShowPart(_lastOffer, {});
  if (_state->CurrentFloorIndex < _floor->Index()) return;
  const auto offer = The<EnduranceTowerFacade>()->GetStoreOfferForFloor(_data->Id(), _floor->Id);
  if (!offer) return;
  if (IsOwnFloor() && _state->CurrentStageIndex + 1 >= int32_t(_floor->Stages.size())) {
    ShowPart(_lastOffer, offer);
    _stages.ExtraPadding.Right = float(_lastOfferPadding);
  } else {
    ShowPart(_firstOffer, offer);
    _stages.ExtraPadding.Left = float(_firstOfferPadding);
    if (_state->CurrentStageIndex == 0) _stages.DeltaCenterPosition.X = float(_firstOfferPadding);
  }
}

// Requests the rewards of all cards together. Won stages show none.
void EnduranceTowerFloorViewModel::RequestRewards() const {
  std::vector<std::string> hashes;
  for (const auto& stage : _floor->Stages) {
    if (StatusOf(*_state, _floor->Index(), stage->Index()) == EnduranceTowerStageStatus::Won) continue;
    for (const std::string& hash : {stage->RewardHash, stage->StashRewardHash}) {
      if (!hash.empty()) hashes.push_back(hash);
    }
  }
  if (!hashes.empty()) The<StageRewards>()->Request(hashes);
}

// When the player reaches a new floor, a popup shows what the stash contains.
void EnduranceTowerFloorViewModel::ShowFirstRewards() {
  const auto towers = The<EnduranceTowerFacade>();
  const bool isUnseen = _state->NewTowerState || towers->IsEventToShowInitialReward(_data->Id());
  if (!isUnseen || _state->StashContent.empty() || !IsOwnFloor()) return;
  _state->NewTowerState = false;
  towers->RemoveEventToShowInitialReward(_data->Id());
  Morvent::UIManager::Instance().ChangeState(TowerStates::ENDURANCE_FIRST_REWARDS_POPUP,
                                             EnduranceTowerInitialRewardsContext{_state->StashContent});
}

}  // namespace Quib
