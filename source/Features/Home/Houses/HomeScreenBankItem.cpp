#include "source/Features/Home/Houses/HomeScreenBankItem.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/Popups/CrateFigure.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenBankItem, BaseHomeScreenItem, _bankSlotAnimators, _bankSlotIndicators, _bankAnimator, _crate);

void HomeScreenBankItem::Initialize() {
  MessageRouter::AddListener<AssignCrateMessage>(Engine::Bind<&HomeScreenBankItem::HandleAssigned>(this));
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&HomeScreenBankItem::HandleInventory>(this));
}
void HomeScreenBankItem::HandleEnable() {
  BaseHomeScreenItem::HandleEnable();
  _showingBankAndCrate = {};  // so that the crate is shown again
  StartRoutine(Begin());
}

Engine::Routine HomeScreenBankItem::Begin() {  // an animator loses parameters that are set before its first update
  co_await Engine::Until([this] {
    return _bankAnimator->IsInitialized() && std::ranges::all_of(_bankSlotAnimators, &Engine::Animator::IsInitialized);
  });
  _slotAnimatorsReady = true;
  for (;; co_await Engine::Seconds(2)) FilterAndShowBank();  // no event announces that a crate is ready
}

// ---- Reasons to update

void HomeScreenBankItem::OnEnterHomeScreen() {
  if (_visitsOfAssigned > 0) --_visitsOfAssigned;
  FilterAndShowBank();
}

void HomeScreenBankItem::HandleInventory(const InventoryItemsMessage& message) {
  const auto isOfBank = [](const auto& item) {
    return item->Type == EPlayerItemType::Crate || item->Type == EPlayerItemType::BankUnlocker ||
           item->Type == EPlayerItemType::Bank;
  };
  if (std::ranges::any_of(message.Items, isOfBank)) FilterAndShowBank();
}

static BankAndCrateInfo Read(const BankDataInfo& bank) {
  BankAndCrateInfo info{bank.Id(), bank.Name(), bank.RequiredPlayerLevel(), bank.Status(), {}};
  if (const auto crate = bank.GetCrate()) {
    info.Crate = {crate->PlayerItemId(), crate->GameItem, crate->TimeToOpenInSeconds(), crate->CostToOpen(),
                  crate->OriginalTimeToOpenMillis()};
  }
  return info;
}

void HomeScreenBankItem::HandleAssigned(const AssignCrateMessage& message) {
  if (message.Assigned && message.BankPlayerItem) {
    _assignedBankId = message.BankPlayerItem->ItemId;
    _visitsOfAssigned = UIManagerUtils::IsAtHomeScreenUIStateOnly() ? 1 : 2;
  }
  FilterAndShowBank();
}

// ---- What it shows

void HomeScreenBankItem::FilterAndShowBank() {
  if (!IsUnlocked() || !_slotAnimatorsReady || !IsActiveAndEnabled()) return;
  std::vector<std::shared_ptr<BankDataInfo>> all;
  The<BankFacade>()->GetAllBanksSortedNonAlloc(all);
  std::vector<BankAndCrateInfo> banks;
  for (const auto& bank : all) banks.push_back(Read(*bank));
  for (size_t i = 0; i < std::min(banks.size(), _bankSlotAnimators.size()); ++i) {
    _bankSlotAnimators[i]->SetInt("slot_state", banks[i].GetAnimationState());
  }
  const auto assigned = std::ranges::find(banks, _assignedBankId, &BankAndCrateInfo::BankId);
  const bool showsAssigned = _visitsOfAssigned > 0 && assigned != banks.end();
  const BankAndCrateInfo* chosen = showsAssigned ? &*assigned : ChooseBank(banks);
  for (size_t i = 0; i < std::min(banks.size(), _bankSlotIndicators.size()); ++i) {
    _bankSlotIndicators[i]->SetActive(&banks[i] == chosen);
  }
  Show(chosen);
}

void HomeScreenBankItem::Show(const BankAndCrateInfo* bank) {
  const int32_t state = bank ? bank->GetAnimationState() : 0;
  if (int32_t(_bankAnimator->Get("bankState")) != state) {
    _bankAnimator->SetInt("bankState", state);
    _bankAnimator->SetTrigger("changeSlot");
  }
  if (!bank) return;
  const auto crateOf = [](const BankAndCrateInfo& info) { return info.Crate ? info.Crate->PlayerItemId : ""; };
  const bool isSame = bank->BankId == _showingBankAndCrate.BankId && crateOf(*bank) == crateOf(_showingBankAndCrate);
  _showingBankAndCrate = *bank;
  if (isSame) return;
  StopRoutine(_changing);
  _changing = StartRoutine(ChangeCrate(bank->Crate ? bank->Crate->GameItem : nullptr));
}

Engine::Routine HomeScreenBankItem::ChangeCrate(std::shared_ptr<GICrate> crate) {
  _bankAnimator->SetBool("showCrate", false);
  co_await Engine::Until([this] { return _bankAnimator->State().IsNamed("Away"); });
  _crate->Show(crate);
  co_await Engine::Until([this] { return !_crate->IsLoading(); });
  _bankAnimator->SetBool("showCrate", crate != nullptr);
}

}  // namespace Quib
