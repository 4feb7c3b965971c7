#include "source/Features/Crates/CrateAssignmentQueueCommand.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct NewCrateAllowedConstraint : SharedConstraint<NewCrateAllowedConstraint> {
  bool Check() const override { return TutorialStatus::AllowsNewCrate(); }
};

CrateAssignmentQueueCommand::CrateAssignmentQueueCommand(std::shared_ptr<PlayerItemCrate> crate)
    : BaseQueueCommand(EQueuePriority::UIState_CrateAssignment, false, true), _crate(std::move(crate)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
  AddConstraint(NewCrateAllowedConstraint::Instance());
}

bool CrateAssignmentQueueCommand::IsValid() {
  const auto crate = The<InventoryFacade>()->GetItemByPlayerItemId<PlayerItemCrate>(_crate->PlayerItemId);
  return crate && crate->State == ECrateState::Unassigned && BaseQueueCommand::IsValid();
}

void CrateAssignmentQueueCommand::Execute() {
  The<CrateFacade>()->RegisterNewCrate(_crate);
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
