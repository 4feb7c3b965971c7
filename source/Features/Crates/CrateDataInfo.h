#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class BankDataInfo;
class BankFacade;
class GameItemFacade;
class GICrate;
class GIRecipe;
class GlobalTimeFacade;
class InventoryFacade;
class PlayerItemCrate;
enum class ECrateRarity : int32_t;
enum class ECrateState : int32_t;

// One of the player's crates, with the time and the price for opening it.
class CrateDataInfo : public Engine::Object {
 public:
  CrateDataInfo(std::shared_ptr<Quib::PlayerItemCrate> crate, Engine::Ref<InventoryFacade> inventoryFacade,
                Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<GameItemFacade> gameItemFacade);

  const std::shared_ptr<Quib::PlayerItemCrate> PlayerItemCrate;
  const std::shared_ptr<GICrate> GameItem;  // null: no longer in the catalogue

  const std::string& PlayerItemId() const;
  const std::string& ItemId() const;
  std::string Name() const;
  ECrateState State() const;
  ECrateRarity Rarity() const;
  virtual int64_t OriginalTimeToOpenMillis() const;
  virtual int32_t TimeToOpenInSeconds() const;                                       // until it is ready
  bool CanOpenAtOnce() const;                                                        // not every crate can
  virtual int32_t CostToOpen() const;                                                // the gems for opening it at once
  std::shared_ptr<BankDataInfo> GetRelatedBank(const BankFacade& bankFacade) const;  // null: the crate is in no bank
  virtual bool OpenCrate(bool instantOpen);                                          // false: no request was sent

 private:
  std::shared_ptr<GIRecipe> FindRecipeToOpen(bool instantOpen) const;
  int64_t MillisLeft() const;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
};

}  // namespace Quib
