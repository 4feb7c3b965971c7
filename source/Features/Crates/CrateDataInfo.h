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

// A crate of the player's, and what opens it.
class CrateDataInfo : public Engine::Object {
 public:
  CrateDataInfo(std::shared_ptr<Quib::PlayerItemCrate> crate, Engine::Ref<InventoryFacade> inventoryFacade,
                Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<GameItemFacade> gameItemFacade);

  const std::shared_ptr<Quib::PlayerItemCrate> PlayerItemCrate;
  const std::shared_ptr<GICrate> GameItem;  // null: the catalogue has lost it

  const std::string& PlayerItemId() const;
  const std::string& ItemId() const;
  std::string Name() const;
  ECrateState State() const;
  ECrateRarity Rarity() const;
  virtual int64_t OriginalTimeToOpenMillis() const;
  virtual int32_t TimeToOpenInSeconds() const;                                       // that are left
  virtual int32_t CostToOpen() const;                                                // in gems, at once
  std::shared_ptr<BankDataInfo> GetRelatedBank(const BankFacade& bankFacade) const;  // null: in none
  virtual bool OpenCrate(bool instantOpen);                                          // whether the server is asked

 private:
  std::shared_ptr<GIRecipe> FindRecipeToOpen(bool instantOpen) const;
  int64_t MillisLeft() const;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
};

}  // namespace Quib
