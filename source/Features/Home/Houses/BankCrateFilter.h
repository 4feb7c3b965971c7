#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Quib {

class GICrate;
enum class BankSlotStatus : int32_t;

// A bank as its house shows it, at one moment.
struct BankAndCrateInfo {
  struct CrateState {
    std::string PlayerItemId;
    std::shared_ptr<GICrate> GameItem;  // null: the catalogue has lost it
    int32_t TimeToOpenInSeconds = 0, CostToOpen = 0;
    int64_t OriginalTimeToOpenMillis = 0;
  };

  std::string BankId, BankName;
  int32_t RequiredPlayerLevel = 0;
  BankSlotStatus Status = {};
  std::optional<CrateState> Crate;

  bool IsReadyToOpen() const { return Crate && Crate->TimeToOpenInSeconds == 0; }
  int32_t GetAnimationState() const;  // "slot_state" and "bankState" of the house's animators
};

// Which of his banks the player should see: one that was robbed, else a crate that can be opened, else a free place, else
// the crate that is cheapest to open. Null: none of them is his.
const BankAndCrateInfo* ChooseBank(const std::vector<BankAndCrateInfo>& banks);

}  // namespace Quib
