#pragma once

#include <memory>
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
struct InventoryItemsMessage;
struct RewardDropMessage;

// The crates of the player.
class CrateFacade : public Engine::Object {
 public:
  using Crate = std::shared_ptr<CrateDataInfo>;
  using Done = Engine::Callback<void()>;
  using PlayerBank = std::shared_ptr<PlayerItemBank>;
  using PlayerCrate = std::shared_ptr<PlayerItemCrate>;

  CrateFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade,
              Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  Crate NewCrate;         // that waits for a place; null: none does
  Crate OpeningCrate;     // null: none
  bool IsPutOff = false;  // the player has closed the question where to put a crate: it waits among the deliveries
  Engine::Event<bool /*success*/> OnCrateOpened;

  Crate RegisterNewCrate(const PlayerCrate& crate);                      // the crate needs a place
  void SetCurrentCrate(Crate crate) { NewCrate = std::move(crate); }     // likewise
  void ResetCrateContext() { NewCrate = nullptr; }                       // no crate is new any more
  Crate GetPlayerCrateByPlayerItemId(const std::string& playerCrateId);  // null: the player has no such crate
  std::vector<Crate> GetAllCrates();
  void DiscardCrate(const std::string& playerCrateId, bool onlyLocal);

  // What the crate that was opened last has brought, as long as nobody has shown it: the answer may be faster than the
  // popup. Once.
  struct Unseen {
    Crate Opened;  // null: there is nothing
    std::vector<std::shared_ptr<GIItemDropEntity>> Drops;
  };
  Unseen TakeUnseen() { return std::exchange(_unseen, {}); }

  // Without a bank only at once. False: nobody is asked, since that can't be, or it is being opened already.
  bool OpenCrate(const PlayerBank& bank, const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess);
  void OpenShopCrate(const PlayerCrate& crate, const GIRecipe& recipe, Done onSuccess);  // where he has bought it
  int32_t GetCrateCostToOpen(const std::string& crateId) const;                          // whole; in gems
  static int32_t GemsOf(const GIRecipe& recipe, const InventoryFacade& inventory);       // 0: none

 private:
  Crate Know(const PlayerCrate& crate);
  void Forget(const std::string& playerCrateId);
  void HandleDrops(const RewardDropMessage& message);
  void HandleAssigned(const AssignCrateMessage& message);
  void HandleItems(const InventoryItemsMessage& message);
  void HandleRefusal();

  Unseen _unseen;
  std::unordered_map<std::string, Crate> _crates;  // that anybody has seen, by the player's item
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib
