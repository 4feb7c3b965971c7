#pragma once

#include <cstdint>

#include "engine/core/Type.h"

namespace Quib {

class BankDataInfo;

ENUM(ECrateOffer, None = 0, Open = 1, OpenForGems = 2, Revenge = 3, UnderAttack = 4);

// The player's current options for a bank's crate, for the bank's card and the popups that explain it. They change with
// time, so call Of again after SecondsLeft, and at a CrateContestStateChangedMessage.
struct CrateOffer {
  ECrateOffer Kind = ECrateOffer::None;
  int32_t Gems = 0;         // OpenForGems: the price, which falls every second
  int32_t SecondsLeft = 0;  // until the crate is ready; 0: it is ready, or there is no crate
  bool operator==(const CrateOffer&) const = default;

  static CrateOffer Of(const BankDataInfo& bank);
};

}  // namespace Quib
