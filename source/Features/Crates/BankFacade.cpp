#include "source/Features/Crates/BankFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<BankFacade> _entry(39);

// ---- One bank

BankDataInfo::BankDataInfo(std::shared_ptr<GIBank> gameItem, std::string name,
                           std::shared_ptr<const Collaborators> collaborators)
    : GameItem(std::move(gameItem)), _name(std::move(name)), _collaborators(std::move(collaborators)) {}

const std::string& BankDataInfo::Id() const { return GameItem->Id(); }
int32_t BankDataInfo::RequiredPlayerLevel() const { return GameItem->RequiredPlayerLevel(); }
std::shared_ptr<PlayerItemBank> BankDataInfo::PlayerItem() const {
  return std::dynamic_pointer_cast<PlayerItemBank>(_collaborators->Inventory->GetItem(Id()));
}
std::string BankDataInfo::PlayerItemId() const {
  const auto bank = PlayerItem();
  return bank ? bank->PlayerItemId : "";
}

// ---- The crate in it: the player's own, or one that is fought for until it opens

std::shared_ptr<PlayerItemCrate> BankDataInfo::FindCrate() const {
  const std::string bankId = PlayerItemId();
  if (bankId.empty()) return nullptr;
  const int64_t now = _collaborators->Time->ServerTime();
  for (const auto& crate : _collaborators->Inventory->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    if (crate->State != ECrateState::Unassigned && crate->State != ECrateState::Assigned) continue;
    if (crate->OwnSide().PlayerBankId == bankId && (crate->IsOwn() || now < crate->ReadyAtMillis)) return crate;
  }
  return nullptr;
}

std::shared_ptr<CrateDataInfo> BankDataInfo::GetCrate() const {
  const auto crate = FindCrate();
  return crate ? _collaborators->Crates->GetPlayerCrateByPlayerItemId(crate->PlayerItemId) : nullptr;
}

std::vector<std::string> BankDataInfo::GetDefendersPlayerItemId() const {
  const auto crate = FindCrate();
  return crate ? crate->OwnSide().Defenders : std::vector<std::string>();
}
BankDataInfo::Defenders BankDataInfo::GetDefendersAttribs() const {
  Defenders defenders;
  for (const std::string& id : GetDefendersPlayerItemId()) {
    const auto character = _collaborators->Characters->GetCharacterByGameItemId(id);
    defenders.push_back(character ? character->GetPlayerAttributes() : nullptr);
  }
  return defenders;
}

static BankSlotStatus StatusOf(const PlayerItemCrate& crate, int64_t now) {
  using enum BankSlotStatus;
  const bool isOwn = crate.IsOwn();
  if (crate.State != ECrateState::Assigned) return isOwn ? Available : UnderAttack;
  if (crate.ReadyAtMillis <= now) return isOwn ? Busy : Available;
  switch (crate.ContestState) {
    case ECrateContestState::NotContested:
    case ECrateContestState::Safe:
      return Busy;
    case ECrateContestState::BeingContested:
      return UnderAttack;
    case ECrateContestState::RevengeAvailable:
      return isOwn ? Contested : Revenge;
    default:
      return Available;
  }
}

BankSlotStatus BankDataInfo::Status() const {
  const auto bank = PlayerItem();
  if (!bank || !_collaborators->Inventory->IsPlayerFeatureAvailable(PlayerFeatureType::Bank)) {
    return BankSlotStatus::Locked;
  }
  const auto crate = FindCrate();
  if (!crate) return bank->HadCrateStolen ? BankSlotStatus::Lost : BankSlotStatus::Available;
  return StatusOf(*crate, _collaborators->Time->ServerTime());
}

void BankDataInfo::AssignCrate(const CrateDataInfo& crate, const Defenders& defenders) {
  const auto bank = PlayerItem();
  const auto minimum = size_t(std::max(0, _collaborators->TeamSelection->GetMinCharactersPerTeam()));
  std::vector<std::string> ids;
  for (const auto& defender : defenders) {
    if (defender) ids.push_back(defender->PlayerItem->PlayerItemId);
  }
  if (!bank || ids.size() < minimum) return;
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  // The server refuses changes to the gadgets of a defender, so they must be saved before.
  gadgets->RequestUpdateGadgets();
  const Engine::Ref<BankFacade> banks = ServiceLookup();
  banks->SelectBank(Id());
  _sentCrateId = crate.PlayerItemId();
  _collaborators->Inventory->RequestAssignCrate(crate.PlayerItemCrate, bank, ids);
}

bool BankDataInfo::IsBeingFilled() const {
  const auto crate = _collaborators->Inventory->GetItemByPlayerItemId<PlayerItemCrate>(_sentCrateId);
  return crate && !crate->IsTutorialItem && crate->State == ECrateState::Assigned && crate->IsOwn() &&
         crate->OwnerInfo.PlayerBankId.empty();
}

// ---- All of them

BankFacade::BankFacade(Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                       Engine::Ref<TeamSelectionFacade> teamSelectionFacade, Engine::Ref<CrateFacade> crateFacade,
                       Engine::Ref<DeliverySystemFacade> deliverySystemFacade,
                       Engine::Ref<CharacterFacade> characterFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                       Engine::Ref<LocalizationService> localizationService)
    : _crateFacade(crateFacade), _deliverySystemFacade(std::move(deliverySystemFacade)) {
  const auto collaborators = std::make_shared<const BankDataInfo::Collaborators>(
      BankDataInfo::Collaborators{.Inventory = std::move(inventoryFacade),
                                  .TeamSelection = std::move(teamSelectionFacade),
                                  .Crates = std::move(crateFacade),
                                  .Characters = std::move(characterFacade),
                                  .Time = std::move(globalTimeFacade)});
  auto banks = gameItemFacade->GetGameItemsByType<GIBank>();
  std::ranges::stable_sort(banks, {}, [](const auto& bank) { return bank->RequiredPlayerLevel(); });
  const std::string name = localizationService->Localize("bank_generic_name");
  for (auto& bank : banks) {
    _banks.push_back(std::make_shared<BankDataInfo>(std::move(bank), StringUtils::TryFormat(name, _banks.size() + 1),
                                                    collaborators));
  }
  const auto owned = std::ranges::find_if(_banks, [](const Bank& bank) { return bank->PlayerItem() != nullptr; });
  if (owned != _banks.end()) _selected = *owned;
  MessageRouter::AddListener<AssignCrateMessage>(Engine::Bind<&BankFacade::HandleAssigned>(this));
}

BankFacade::Bank BankFacade::GetBankById(const std::string& bankId) const {
  const auto found = std::ranges::find(_banks, bankId, [](const Bank& bank) { return bank->Id(); });
  return found == _banks.end() ? nullptr : *found;
}
BankFacade::Bank BankFacade::GetBankByPlayerId(const std::string& playerBankId) const {
  const auto found = std::ranges::find(_banks, playerBankId, [](const Bank& bank) { return bank->PlayerItemId(); });
  return playerBankId.empty() || found == _banks.end() ? nullptr : *found;
}
void BankFacade::GetAllBanksSortedNonAlloc(std::vector<Bank>& banks) const {
  banks.insert(banks.end(), _banks.begin(), _banks.end());
}

bool BankFacade::SelectBank(const std::string& bankId) {
  const Bank bank = GetBankById(bankId);
  if (!bank || !bank->PlayerItem()) return false;
  _selected = bank;
  return true;
}

// The crate leaves its delivery slot only once the server has accepted the assignment. A refused crate stays where it
// is.
void BankFacade::HandleAssigned(const AssignCrateMessage& message) {
  if (!message.Assigned) return;
  if (message.BankPlayerItem) message.BankPlayerItem->HadCrateStolen = false;
  _deliverySystemFacade->RemoveCrate(*message.CratePlayerItem);
  const auto crate = _crateFacade->GetPlayerCrateByPlayerItemId(message.CratePlayerItem->PlayerItemId);
  if (!crate) return;
  const Engine::Ref<MobileFacade> device = ServiceLookup();
  device->ScheduleNotification(ELocalNotificationCategory::CrateOpen, crate->TimeToOpenInSeconds(),
                               crate->GameItem ? LocalizationFacade::NameKeyOf(*crate->GameItem) : "");
}

}  // namespace Quib
