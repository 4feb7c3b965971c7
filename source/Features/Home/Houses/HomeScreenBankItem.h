#pragma once

#include "source/Features/Home/Houses/BankCrateFilter.h"
#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class BankDataInfo;
class CrateFigure;
struct AssignCrateMessage;
struct InventoryItemsMessage;

// A lamp for each bank, and before the door the crate that matters most now. One that has just been assigned stands there
// when the player comes home for the next time.
class HomeScreenBankItem : public BaseHomeScreenItem {
 public:
  void HandleEnable() override;
  void HandleDestruction() override;

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void HandleAssigned(const AssignCrateMessage& message);
  void HandleInventory(const InventoryItemsMessage& message);
  Engine::Routine Begin();
  void FilterAndShowBank();
  void Show(const BankAndCrateInfo* bank);  // null: what was shown stays, though it is closed now
  Engine::Routine ChangeCrate(std::shared_ptr<GICrate> crate);

  std::vector<Engine::Ref<Engine::Animator>> _bankSlotAnimators;      // one for each bank, by the level that they take
  std::vector<Engine::Ref<Engine::SceneObject>> _bankSlotIndicators;  // which of them it is
  Engine::Ref<Engine::Animator> _bankAnimator;
  Engine::Ref<CrateFigure> _crate;

  bool _slotAnimatorsReady = false;
  std::string _assignedBankId;    // where the newest crate has been put
  int32_t _visitsOfAssigned = 0;  // how often he has yet to come home until the banks are looked through again
  BankAndCrateInfo _showingBankAndCrate;
  Engine::RoutineHandle _changing;
  DESCRIBED(HomeScreenBankItem)
};

}  // namespace Quib
