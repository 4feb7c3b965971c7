#include "source/Features/Crates/CrateBadges.h"

#include <algorithm>

#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

using Banks = BankManagerNotificationBadgeNode;
using Injection = CrateInjectionNotificationBadgeNode;

static const NotificationBadgeManager::Entry<CrateInjectionRootNotificationBadgeNode, HomeScreenNotificationBadgeNode>
    _injections(5);
static const NotificationBadgeManager::Entry<Banks, HomeScreenNotificationBadgeNode> _banks(9);

// ---- Banks

Banks::BankManagerNotificationBadgeNode(Engine::Ref<BankFacade> bankFacade,
                                        Engine::Ref<DeliverySystemFacade> deliverySystemFacade,
                                        Engine::Ref<GlobalTimeFacade> globalTimeFacade) {
  if (!bankFacade) return;
  std::vector<std::shared_ptr<BankDataInfo>> banks;
  bankFacade->GetAllBanksSortedNonAlloc(banks);
  for (const auto& bank : banks) AddChild(Engine::MakeOwned<BankNotificationBadgeNode>(bank, globalTimeFacade));
  if (!deliverySystemFacade) return;
  AddChild(Engine::MakeOwned<AvailableCrateNotificationBadgeNode>(std::move(banks), std::move(deliverySystemFacade)));
}

BankNotificationBadgeNode::BankNotificationBadgeNode(std::shared_ptr<BankDataInfo> bank,
                                                     Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : NotificationBadgeNode(bank->GameItem->Id()),
      _bank(std::move(bank)),
      _globalTimeFacade(std::move(globalTimeFacade)) {}

void BankNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  const auto crate = _bank->GetCrate();
  const auto readyAt = crate ? std::optional(crate->PlayerItemCrate->ReadyAtMillis) : std::nullopt;
  _ownValue = NeedsPlayer(_bank->Status(), readyAt, _globalTimeFacade->ServerTime());
}

bool BankNotificationBadgeNode::NeedsPlayer(BankSlotStatus status, std::optional<int64_t> crateReadyAt, int64_t now) {
  switch (status) {
    case BankSlotStatus::Lost:
    case BankSlotStatus::Revenge:
    case BankSlotStatus::UnderAttack:
      return true;
    case BankSlotStatus::Busy:
    case BankSlotStatus::Contested:
      return crateReadyAt && *crateReadyAt <= now;
    default:
      return false;
  }
}

AvailableCrateNotificationBadgeNode::AvailableCrateNotificationBadgeNode(
    std::vector<std::shared_ptr<BankDataInfo>> banks, Engine::Ref<DeliverySystemFacade> deliverySystemFacade)
    : _banks(std::move(banks)), _deliverySystemFacade(std::move(deliverySystemFacade)) {}

void AvailableCrateNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = std::ranges::count(_banks, BankSlotStatus::Available, &BankDataInfo::Status) > 0 &&
              _deliverySystemFacade->HasCrateAvailable();
}

// ---- Events

CrateInjectionRootNotificationBadgeNode::CrateInjectionRootNotificationBadgeNode(
    Engine::Ref<CrateInjectionFacade> crateInjectionFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : SeenBadgesNode(EPersistentDataKey::CrateInjectionBadgeData),
      _crateInjectionFacade(std::move(crateInjectionFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  if (!_crateInjectionFacade) return;
  _crateInjectionFacade->OnCrateInjectionInfoChanged.Add(
      Engine::Bind(this, [] { NotificationBadgeManager::Instance().SetDirty(); }));
}

// An event's badge is kept after the event, so that a badge that the player has seen doesn't light up again.
void CrateInjectionRootNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  if (!_crateInjectionFacade) return;
  for (const auto& badge : GetChildren()) static_cast<Injection&>(*badge).SetActive(false);
  for (const auto& event : _crateInjectionFacade->GetCrateInjectionInfo()) {
    const std::string& id = event.Config->RecurrenceIdentifer;
    if (!HasChild(id)) {
      AddChild(Engine::MakeOwned<Injection>(id));
      GetChildren().back()->Active = !WasSeen(id);
    }
    const auto badge = std::ranges::find(GetChildren(), id, [](const auto& child) { return child->NodeId(); });
    static_cast<Injection&>(**badge).SetActive(event.CheckIsCurrentlyActive(_globalTimeFacade->ServerTime()));
  }
}

}  // namespace Quib
