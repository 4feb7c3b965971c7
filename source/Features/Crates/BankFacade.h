#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Quib {

class CrateDataInfo;
class GIBank;
class PlayerCharacterAttributeData;
class PlayerItemBank;

ENUM(BankSlotStatus, Locked = 0, Available = 1, Busy = 2, Lost = 3, Contested = 4, Unprotected = 5, Revenge = 6,
     UnderAttack = 7, None = 8);

// A bank of the catalogue, and what the player has in it.
class BankDataInfo : public Engine::Object {
 public:
  using Defenders = std::vector<std::shared_ptr<PlayerCharacterAttributeData>>;

  std::shared_ptr<GIBank> GameItem;
  const std::string& Id() const { Engine::NotBuilt("BankDataInfo::Id"); }
  const std::string& Name() const {  // in the player's language
    Engine::NotBuilt("BankDataInfo::Name");
  }
  int32_t RequiredPlayerLevel() const { Engine::NotBuilt("BankDataInfo::RequiredPlayerLevel"); }
  std::string PlayerItemId() const {  // "": he has none
    Engine::NotBuilt("BankDataInfo::PlayerItemId");
  }
  std::shared_ptr<PlayerItemBank> PlayerItem() const { Engine::NotBuilt("BankDataInfo::PlayerItem"); }
  std::shared_ptr<CrateDataInfo> GetCrate() const {  // none: it is free
    Engine::NotBuilt("BankDataInfo::GetCrate");
  }
  std::vector<std::string> GetDefendersPlayerItemId() const {  // the characters' ids in the catalogue
    Engine::NotBuilt("BankDataInfo::GetDefendersPlayerItemId");
  }
  Defenders GetDefendersAttribs() const {  // null: unknown
    Engine::NotBuilt("BankDataInfo::GetDefendersAttribs");
  }
  BankSlotStatus Status() const { Engine::NotBuilt("BankDataInfo::Status"); }
  void AssignCrate(const Defenders& /*defenders*/) {  // the new one
    Engine::NotBuilt("BankDataInfo::AssignCrate");
  }

 protected:
  BankDataInfo() = default;
};

// The banks where crates are defended until they open.
class BankFacade : public Engine::Object {
 public:
  using Bank = std::shared_ptr<BankDataInfo>;

  Bank GetBankById(const std::string& /*bankId*/) const {  // null: unknown
    Engine::NotBuilt("BankFacade::GetBankById");
  }
  Bank GetBankByPlayerId(const std::string& /*playerBankId*/) const {
    Engine::NotBuilt("BankFacade::GetBankByPlayerId");
  }
  void GetAllBanksSortedNonAlloc(std::vector<Bank>& /*banks*/) const {  // adds to them
    Engine::NotBuilt("BankFacade::GetAllBanksSortedNonAlloc");
  }
  bool SelectBank(const std::string& /*bankId*/) {  // false: the player doesn't have it
    Engine::NotBuilt("BankFacade::SelectBank");
  }
  Bank GetSelectedBank() const { Engine::NotBuilt("BankFacade::GetSelectedBank"); }

 protected:
  BankFacade() = default;
};

}  // namespace Quib
