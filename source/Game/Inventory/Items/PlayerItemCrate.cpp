#include "source/Game/Inventory/Items/PlayerItemCrate.h"

#include "framework/Locator/ServiceFactory.h"
#include "protocol/shared_crates.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

CrateContestantInfo::CrateContestantInfo(const Client::TPlayerContestantInformation& record)
    : PlayerBankId(record.PlayerBankId), PlayerBankRegionId(record.PlayerBankRegionId), Defenders(record.Defenders) {}

PlayerItemCrate::PlayerItemCrate(const Client::TSharedCrate& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::Crate, 0),
      OwnerHistory(record.OwnerHistory),
      ReadyAtMillis(record.ReadyAtMillis),
      State(Thrift2GameCrateState(record.CrateState)),
      ContestState(Thrift2GameContestState(record.CrateContestState)),
      OwnerId(record.OwnerId),
      ContestantId(record.ContestantId),
      OwnerInfo(*record.OwnerInformation),
      ContestantInfo(*record.ContestantInformation) {}

std::shared_ptr<PlayerItem> PlayerItemCrate::Make(const Client::TSharedCrate& record,
                                                  const GameItemService& catalogue) {
  if (record.CrateState == Client::TECrateState::UNKNOWN) return nullptr;
  if (!catalogue.GetGameItemById<GICrate>(record.ItemId)) {
    QuibDebug::LogError("[PlayerInventoryOnline] GICrate model not found for crate item ID: " + record.ItemId);
    return nullptr;
  }
  return std::make_shared<PlayerItemCrate>(record);
}

std::shared_ptr<GICrate> PlayerItemCrate::GameItem() const { return GetGameItem<GICrate>(); }
bool PlayerItemCrate::IsOwn() const { return OwnerId == AccountSystem::Instance().Owner(); }
const CrateContestantInfo& PlayerItemCrate::OwnSide() const { return IsOwn() ? OwnerInfo : ContestantInfo; }

const CrateContestantInfo* PlayerItemCrate::GetInfoFromAccountId(std::string_view accountId) const {
  return accountId == OwnerId ? &OwnerInfo : accountId == ContestantId ? &ContestantInfo : nullptr;
}

const CrateContestantInfo* PlayerItemCrate::GetOpposingInfo(std::string_view myAccountId) const {
  return myAccountId == OwnerId ? &ContestantInfo : myAccountId == ContestantId ? &OwnerInfo : nullptr;
}

std::string PlayerItemCrate::GetOpposingPlayerId(std::string_view myAccountId) const {
  return myAccountId == OwnerId ? ContestantId : myAccountId == ContestantId ? OwnerId : "";
}

int64_t PlayerItemCrate::GetTimeToOpen() const {
  return ReadyAtMillis - Glidan::ServiceFactory::Instance().Resolve<GlobalTimeFacade>()->ServerTime();
}

ECrateState PlayerItemCrate::Thrift2GameCrateState(Client::TECrateState state) {
  switch (state) {
    case Client::TECrateState::UNASSIGNED:
      return ECrateState::Unassigned;
    case Client::TECrateState::ASSIGNED:
      return ECrateState::Assigned;
    case Client::TECrateState::OPENED:
      return ECrateState::Opened;
    default:
      return ECrateState::Unknown;
  }
}

ECrateContestState PlayerItemCrate::Thrift2GameContestState(Client::TECrateContestState state) {
  const auto own = ECrateContestState(state);
  return own >= ECrateContestState::BeingContested && own <= ECrateContestState::Safe
             ? own
             : ECrateContestState::NotContested;
}

}  // namespace Quib
