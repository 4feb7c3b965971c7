#pragma once

#include <memory>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GICharacterAttributeData;
enum class BankSlotStatus : int32_t;

// The opponent who fights for a crate with the player, or has taken it. All fields are empty if there is none.
struct BankStolenCrateEntryResult {
  std::string Name, TitleId, ThiefId, Region;
  int32_t Level = 0, Trophies = 0;
  std::vector<std::shared_ptr<GICharacterAttributeData>> ThiefDefenders;
};

// The crates that others have stolen from the player, and the player's revenge.
class IRevengeService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using ResultCallback = Engine::Callback<void(const BankStolenCrateEntryResult& result)>;

  // playerId: whose bank it is; bankId: the item of that bank.
  virtual void GetBankStolenCrateEntry(BankSlotStatus bankSlotStatus, const std::string& playerId,
                                       const std::string& bankId, ResultCallback callback, FailureListener failed) = 0;
  virtual void RequestCratesList() = 0;  // requests the state of the player's crates
  virtual void GetRevengeList() = 0;     // the same, but not too often
};

}  // namespace Quib
