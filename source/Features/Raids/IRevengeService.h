#pragma once

#include <memory>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GICharacterAttributeData;
class PlayerItemCrate;
enum class BankSlotStatus : int32_t;

// Who fights for a crate with the player, or has taken it. All is empty when nobody does.
struct BankStolenCrateEntryResult {
  std::string Name, TitleId, ThiefId, Region;
  int32_t Level = 0, Trophies = 0;
  std::vector<std::shared_ptr<GICharacterAttributeData>> ThiefDefenders;
};

// The crates that others have stolen from the player, and his revenge.
class IRevengeService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Known = Engine::Callback<void(const BankStolenCrateEntryResult& result)>;

  // `playerId` and `bankId`: whose bank it is, and the item there.
  virtual void GetBankStolenCrateEntry(BankSlotStatus bankSlotStatus, const std::string& playerId,
                                       const std::string& bankId, Known known, FailureListener failed) = 0;
  virtual void RequestCratesList() = 0;  // asks the server how his crates are
  virtual void GetRevengeList() = 0;     // asks for the list, but not too often
};

// Tells the screens of banks what becomes of a crate.
struct CrateContestProxy {
  static void TellChange(const std::shared_ptr<PlayerItemCrate>& crate, const std::string& localBankId);
  static void TellRemoval(const std::shared_ptr<PlayerItemCrate>& crate);  // the player has lost it for good
};

}  // namespace Quib
