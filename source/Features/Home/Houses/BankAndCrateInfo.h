#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Quib {

class GICrate;
enum class BankSlotStatus : int32_t;

// The state of a bank at one moment, as far as the banks' house shows it.
struct BankAndCrateInfo {
  struct CrateState {
    std::string PlayerItemId;
    std::shared_ptr<GICrate> GameItem;  // null: no longer in the catalogue
    int32_t TimeToOpenInSeconds = 0, CostToOpen = 0;
    int64_t OriginalTimeToOpenMillis = 0;
  };

  std::string BankId, BankName;
  int32_t RequiredPlayerLevel = 0;
  BankSlotStatus Status = {};
  std::optional<CrateState> Crate;

  bool IsReadyToOpen() const { return Crate && Crate->TimeToOpenInSeconds == 0; }
  int32_t GetAnimationState() const;  // for the parameters "slot_state" and "bankState" of the house's animators
};

// Returns the bank that most needs the player's attention: one whose stolen crate can still be won back, else one with
// a crate that can be opened, else an empty one, else the one with the crate that is cheapest to open. Null if the
// player has no bank.
const BankAndCrateInfo* ChooseBank(const std::vector<BankAndCrateInfo>& banks);

}  // namespace Quib
