#include "source/Features/Crates/CrateDataInfo.h"

#include <cmath>

#include "protocol/player_gadgets.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/FindRecipe.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

CrateDataInfo::CrateDataInfo(std::shared_ptr<Quib::PlayerItemCrate> crate, Engine::Ref<InventoryFacade> inventoryFacade,
                             Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<GameItemFacade> gameItemFacade)
    : PlayerItemCrate(std::move(crate)),
      GameItem(gameItemFacade->GetGameItemById<GICrate>(PlayerItemCrate->ItemId)),
      _inventoryFacade(std::move(inventoryFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _gameItemFacade(std::move(gameItemFacade)) {}

const std::string& CrateDataInfo::PlayerItemId() const { return PlayerItemCrate->PlayerItemId; }
const std::string& CrateDataInfo::ItemId() const { return PlayerItemCrate->ItemId; }
std::string CrateDataInfo::Name() const { return GameItem ? GameItem->Name() : ""; }
ECrateState CrateDataInfo::State() const { return PlayerItemCrate->State; }
ECrateRarity CrateDataInfo::Rarity() const { return GameItem ? GameItem->Rarity() : ECrateRarity::Wood; }

// ---- Time and price

int64_t CrateDataInfo::OriginalTimeToOpenMillis() const { return GameItem ? GameItem->TimeToOpenMillis() : 0; }
int64_t CrateDataInfo::MillisLeft() const {
  if (PlayerItemCrate->ReadyAtMillis <= 0) return OriginalTimeToOpenMillis();
  return std::max<int64_t>(0, PlayerItemCrate->ReadyAtMillis - _globalTimeFacade->ServerTime());
}
int32_t CrateDataInfo::TimeToOpenInSeconds() const { return int32_t(std::ceil(float(MillisLeft()) / 1000.f)); }

bool CrateDataInfo::CanOpenAtOnce() const { return FindRecipeToOpen(true) != nullptr; }
int32_t CrateDataInfo::CostToOpen() const {
  const int64_t all = OriginalTimeToOpenMillis();
  const auto recipe = FindRecipeToOpen(true);
  if (all <= 0 || !recipe) return 1;
  const float part = float(MillisLeft()) / float(all);
  return int32_t(std::ceil(std::max(1.f, part * float(CrateFacade::GemsOf(*recipe, *_inventoryFacade).value_or(0)))));
}

// ---- Opening it

std::shared_ptr<GIRecipe> CrateDataInfo::FindRecipeToOpen(bool instantOpen) const {
  if (instantOpen) return FindRecipe<GIRecipeInstantOpenCrate>(*_gameItemFacade, ItemId());
  return FindRecipe<GIRecipeOpenCrate>(*_gameItemFacade, ItemId());
}

std::shared_ptr<BankDataInfo> CrateDataInfo::GetRelatedBank(const BankFacade& bankFacade) const {
  if (State() != ECrateState::Assigned) return nullptr;
  return bankFacade.GetBankByPlayerId(PlayerItemCrate->OwnSide().PlayerBankId);
}

bool CrateDataInfo::OpenCrate(bool instantOpen) {
  const Engine::Ref<BankFacade> banks = ServiceLookup();
  const auto related = GetRelatedBank(*banks);
  // The crate may have become ready while the dialog was open. Only a crate in a bank then opens for free.
  if (related && TimeToOpenInSeconds() == 0) instantOpen = false;
  const auto recipe = FindRecipeToOpen(instantOpen);
  if (!recipe) {
    throw Engine::MissingError(StringUtils::TryFormat(
        "Recipe is NULL. Crate GameItem.Id = {0} |  Crate GameItem.Name = {1} ", ItemId(), Name()));
  }
  if (instantOpen && _inventoryFacade->Currency.Gem < CostToOpen()) {
    const Engine::Ref<StoreLinkFacade> shop = ServiceLookup();
    shop->LinkToStore(EStoreElement::Gem, CostToOpen());
    return false;
  }
  const Engine::Ref<CrateFacade> crates = ServiceLookup();
  const auto bank = related ? related->PlayerItem() : nullptr;
  return crates->OpenCrate(bank, PlayerItemCrate, *recipe, [bank, crate = PlayerItemCrate] {
    const Engine::Ref<MobileFacade> device = ServiceLookup();
    const Engine::Ref<GadgetService> gadgets = ServiceLookup();
    device->CancelNotification(ELocalNotificationCategory::CrateOpen);
    if (bank) bank->HadCrateStolen = false;
    gadgets->UnblockToons(crate->OwnerInfo.Defenders, Client::TEBlockedReason::BRAWL);
  });
}

}  // namespace Quib
