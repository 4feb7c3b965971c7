#pragma once

#include <cstdint>

#include "engine/core/Type.h"

namespace Quib {

class BankDataInfo;

ENUM(ECrateOffer, None = 0, Open = 1, OpenForGems = 2, Revenge = 3, UnderAttack = 4);

// What a bank lets the player do with its crate now: for its card and for the popups that explain it. Time changes it, so
// ask again when SecondsLeft are over, and when CrateContestStateChangedMessage tells of the bank.
struct CrateOffer {
  ECrateOffer Kind = ECrateOffer::None;
  int32_t Gems = 0;         // OpenForGems: the price, which falls every second
  int32_t SecondsLeft = 0;  // until the crate is ready; 0: it is, or there is none
  bool operator==(const CrateOffer&) const = default;

  static CrateOffer Of(const BankDataInfo& bank);
};

}  // namespace Quib
