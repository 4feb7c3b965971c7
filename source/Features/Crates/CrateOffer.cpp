#include "source/Features/Crates/CrateOffer.h"

#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"

namespace Quib {

static ECrateOffer KindOf(BankSlotStatus status, bool isReady) {
  switch (status) {
    case BankSlotStatus::Busy:
    case BankSlotStatus::Contested:
      return isReady ? ECrateOffer::Open : ECrateOffer::OpenForGems;
    case BankSlotStatus::Lost:  // it is too late for revenge, but the player learns that only on trying
    case BankSlotStatus::Revenge:
      return ECrateOffer::Revenge;
    case BankSlotStatus::UnderAttack:
      return ECrateOffer::UnderAttack;
    default:
      return ECrateOffer::None;
  }
}

CrateOffer CrateOffer::Of(const BankDataInfo& bank) {
  const auto crate = bank.GetCrate();
  const int32_t secondsLeft = crate ? crate->TimeToOpenInSeconds() : 0;
  ECrateOffer kind = KindOf(bank.Status(), secondsLeft < 1);
  if (kind == ECrateOffer::OpenForGems && !crate->CanOpenAtOnce()) kind = ECrateOffer::None;
  return {kind, kind == ECrateOffer::OpenForGems ? crate->CostToOpen() : 0, secondsLeft};
}

}  // namespace Quib
