#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class CharacterFacade;
class CrateDataInfo;
class CrateFacade;
class DeliverySystemFacade;
class GameItemFacade;
class GIBank;
class GlobalTimeFacade;
class InventoryFacade;
class LocalizationService;
class PlayerCharacterAttributeData;
class PlayerItemBank;
class PlayerItemCrate;
class TeamSelectionFacade;
struct AssignCrateMessage;

ENUM(BankSlotStatus, Locked = 0, Available = 1, Busy = 2, Lost = 3, Contested = 4, Unprotected = 5, Revenge = 6,
     UnderAttack = 7, None = 8);

// A bank of the catalogue, and what the player has in it.
class BankDataInfo : public Engine::Object {
 public:
  using Defenders = std::vector<std::shared_ptr<PlayerCharacterAttributeData>>;
  struct Collaborators {
    Engine::Ref<InventoryFacade> Inventory;
    Engine::Ref<TeamSelectionFacade> TeamSelection;
    Engine::Ref<CrateFacade> Crates;
    Engine::Ref<CharacterFacade> Characters;
    Engine::Ref<GlobalTimeFacade> Time;
  };

  BankDataInfo(std::shared_ptr<GIBank> gameItem, std::string name, std::shared_ptr<const Collaborators> collaborators);

  const std::shared_ptr<GIBank> GameItem;
  const std::string& Id() const;
  const std::string& Name() const { return _name; }  // in the player's language
  int32_t RequiredPlayerLevel() const;
  std::string PlayerItemId() const;  // empty: the player doesn't have this bank
  std::shared_ptr<PlayerItemBank> PlayerItem() const;
  std::shared_ptr<CrateDataInfo> GetCrate() const;            // none: the bank is empty
  std::vector<std::string> GetDefendersPlayerItemId() const;  // the characters' ids in the catalogue
  Defenders GetDefendersAttribs() const;                      // null: an unknown character
  BankSlotStatus Status() const;
  void AssignCrate(const CrateDataInfo& crate, const Defenders& defenders);  // ignored if there are too few
  bool IsBeingFilled() const;  // the server hasn't confirmed yet that the crate is here

 private:
  std::shared_ptr<PlayerItemCrate> FindCrate() const;

  std::string _name, _sentCrateId;
  std::shared_ptr<const Collaborators> _collaborators;
};

// The banks where crates are defended until they open.
class BankFacade : public Engine::Object {
 public:
  using Bank = std::shared_ptr<BankDataInfo>;

  BankFacade(Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<InventoryFacade> inventoryFacade,
             Engine::Ref<TeamSelectionFacade> teamSelectionFacade, Engine::Ref<CrateFacade> crateFacade,
             Engine::Ref<DeliverySystemFacade> deliverySystemFacade, Engine::Ref<CharacterFacade> characterFacade,
             Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<LocalizationService> localizationService);

  Bank GetBankById(const std::string& bankId) const;  // null: no such bank
  Bank GetBankByPlayerId(const std::string& playerBankId) const;
  void GetAllBanksSortedNonAlloc(std::vector<Bank>& banks) const;  // adds to them
  bool SelectBank(const std::string& bankId);                      // false: the player doesn't have it
  const Bank& GetSelectedBank() const { return _selected; }        // null if the player has none

 private:
  void HandleAssigned(const AssignCrateMessage& message);

  std::vector<Bank> _banks;  // sorted by the required level
  Bank _selected;
  Engine::Ref<CrateFacade> _crateFacade;
  Engine::Ref<DeliverySystemFacade> _deliverySystemFacade;
};

}  // namespace Quib
