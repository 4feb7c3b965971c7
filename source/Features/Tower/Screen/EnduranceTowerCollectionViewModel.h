#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ScrollableViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerFloorContext.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerState;
struct EnergyCacheReadyMessage;
struct FloorSelectedMessage;

// The floors of a tower. The player's own floor is selected when the screen opens, and again when the player has
// reached a new one. If the player wants to repeat a battle, the screen opens its stage at once.
class EnduranceTowerCollectionViewModel : public ScrollableViewModel {
 public:
  PropertyBinding<std::string> EnduranceTowerName;
  PropertyBinding<std::vector<std::shared_ptr<EnduranceTowerFloorContext>>> Floors;  // the top first, the entrance last

  void SetData(const Engine::Any& data) override;    // an EnduranceTowerEventInfo
  void ResetData(const Engine::Any& data) override;  // another tower replaces this one
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ApplyState(const std::shared_ptr<EnduranceTowerState>& state);
  bool TryLastBattleAgain();
  void LoadArt();
  Engine::Routine StopWaitingForArt();
  void ShowFloors();
  void SelectOwnFloor();
  void HandleFloor(const FloorSelectedMessage& message);
  void HandleTowers();
  static void Leave();
  void HandleEnergies(const EnergyCacheReadyMessage&);
  void HoldBar();

  float _loadingTimeout = 15;  // seconds after which the floors are shown without their art
  std::shared_ptr<EnduranceTowerEventInfo> _event;
  std::shared_ptr<EnduranceTowerState> _state;  // none: not known yet
  std::string _ownFloorId;  // the floor on which the player was when it was last selected automatically
  std::string _selectedFloorId;
  Engine::Ref<EnduranceTowerAssets> _art;
  AssetHandleRef _artHandle;
  LatestResponse _newestArt;
  SharedGuard _following, _loading, _bar;
  Engine::RoutineHandle _waitingForArt;
  DESCRIBED(EnduranceTowerCollectionViewModel)
};

}  // namespace Quib
