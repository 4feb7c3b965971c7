#pragma once

#include "source/Features/Home/Houses/BankAndCrateInfo.h"
#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class CrateFigure;
struct AssignCrateMessage;
struct InventoryItemsMessage;

// The front of the banks' house: a lamp for each bank, and before the door the crate that most needs the player. A
// crate that was just assigned to a bank is shown at the player's next visit in any case.
class HomeScreenBankItem : public BaseHomeScreenItem {
 public:
  void HandleEnable() override;

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void HandleAssigned(const AssignCrateMessage& message);
  void HandleInventory(const InventoryItemsMessage& message);
  Engine::Routine Begin();
  void FilterAndShowBank();
  void Show(const BankAndCrateInfo* bank);  // null: the last crate stays, and the door closes
  Engine::Routine ChangeCrate(std::shared_ptr<GICrate> crate);

  std::vector<Engine::Ref<Engine::Animator>> _bankSlotAnimators;      // one for each bank, sorted by the required level
  std::vector<Engine::Ref<Engine::SceneObject>> _bankSlotIndicators;  // mark the bank whose crate is shown
  Engine::Ref<Engine::Animator> _bankAnimator;
  Engine::Ref<CrateFigure> _crate;

  bool _slotAnimatorsReady = false;
  std::string _assignedBankId;    // the bank of the crate that was assigned last
  int32_t _visitsOfAssigned = 0;  // the visits during which that crate is shown
  BankAndCrateInfo _showingBankAndCrate;
  Engine::RoutineHandle _changing;
  DESCRIBED(HomeScreenBankItem)
};

}  // namespace Quib
