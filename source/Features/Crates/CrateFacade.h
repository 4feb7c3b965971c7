#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class CrateDataInfo;
class GameItemFacade;
class GIItemDropEntity;
class GIRecipe;
class GlobalTimeFacade;
class InventoryFacade;
class PlayerItemBank;
class PlayerItemCrate;
struct AssignCrateMessage;
struct CrateBoughtMessage;
struct InventoryItemsMessage;
struct RewardDropMessage;

// The player's crates, and which of them needs a place or is being opened.
class CrateFacade : public Engine::Object {
 public:
  using Crate = std::shared_ptr<CrateDataInfo>;
  using Done = Engine::Callback<void()>;
  using PlayerBank = std::shared_ptr<PlayerItemBank>;
  using PlayerCrate = std::shared_ptr<PlayerItemCrate>;

  CrateFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade,
              Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  Crate NewCrate;            // is offered a place; null if there is none
  Crate OpeningCrate;        // null if there is none
  bool IsPostponed = false;  // the player has closed the choice of a bank: the crate waits among the deliveries
  Engine::Event<bool /*success*/> OnCrateOpened;

  Crate RegisterNewCrate(const PlayerCrate& crate);                      // the crate needs a place
  void ResetCrateContext() { NewCrate = nullptr; }                       // no crate is new any more
  Crate GetPlayerCrateByPlayerItemId(const std::string& playerCrateId);  // null: the player has no such crate
  std::vector<Crate> GetAllCrates();
  void DiscardCrate(const std::string& playerCrateId, bool onlyLocal);

  // The contents of the last opened crate, until a screen has shown them: the response may arrive before the popup
  // exists. They are returned only once.
  struct Unseen {
    Crate Opened;  // null: nothing is left to show
    std::vector<std::shared_ptr<GIItemDropEntity>> Drops;
  };
  Unseen TakeUnseenCrates() { return std::exchange(_unseen, {}); }

  // Without a bank the crate can only be opened at once, for gems. False: no request was sent, because the crate can't
  // be opened or is already opening.
  bool OpenCrate(const PlayerBank& bank, const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess);
  // Opens a crate in the shop where the player has bought it.
  void OpenShopCrate(const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess);
  int32_t GetCrateCostToOpen(const std::string& crateId) const;  // in gems, for the whole time
  static std::optional<int32_t> GemsOf(const GIRecipe& recipe, const InventoryFacade& inventory);  // none: not for gems

 private:
  Crate FindOrAdd(const PlayerCrate& crate);
  void Forget(const std::string& playerCrateId);
  void HandleDrops(const RewardDropMessage& message);
  void HandleAssigned(const AssignCrateMessage& message);
  void HandleItems(const InventoryItemsMessage& message);
  void HandleBought(const CrateBoughtMessage& message);
  void HandleRefusal();

  Unseen _unseen;
  // Created on first use; the key is the player's item.
  std::unordered_map<std::string, Crate> _crates;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
