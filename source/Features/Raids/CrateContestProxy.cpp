#include "source/Features/Raids/CrateContestProxy.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void CrateContestProxy::RaiseCrateChanged(const std::shared_ptr<PlayerItemCrate>& crate,
                                          const std::string& localBankId) {
  Morvent::MessageRouter::RaiseMessage(CrateContestStateChangedMessage{crate, localBankId});
}

void CrateContestProxy::HandleCrateLost(const std::shared_ptr<PlayerItemCrate>& crate) {
  const CrateContestantInfo* own = crate->GetInfoFromAccountId(AccountSystem::Instance().Owner());
  if (!own || own->PlayerBankId.empty()) return;
  const Engine::Ref<InventoryService> inventory = ServiceLookup();
  if (auto bank = inventory->GetItemByPlayerItemId<PlayerItemBank>(own->PlayerBankId)) bank->HadCrateStolen = true;
  RaiseCrateChanged(crate, own->PlayerBankId);
}

}  // namespace Quib
