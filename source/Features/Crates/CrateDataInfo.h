#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class BankDataInfo;
class BankFacade;
class GICrate;
class PlayerItemCrate;
enum class ECrateState : int32_t;

// A crate of the player's, and what opens it.
class CrateDataInfo : public Engine::Object {
 public:
  std::shared_ptr<Quib::PlayerItemCrate> PlayerItemCrate;
  std::shared_ptr<GICrate> GameItem;

  std::string PlayerItemId() const { Engine::NotBuilt("CrateDataInfo::PlayerItemId"); }
  std::string ItemId() const { Engine::NotBuilt("CrateDataInfo::ItemId"); }
  std::string Name() const { Engine::NotBuilt("CrateDataInfo::Name"); }
  ECrateState State() const { Engine::NotBuilt("CrateDataInfo::State"); }
  int32_t Rarity() const { Engine::NotBuilt("CrateDataInfo::Rarity"); }
  virtual int64_t OriginalTimeToOpenMillis() const { Engine::NotBuilt("CrateDataInfo::OriginalTimeToOpenMillis"); }
  virtual int32_t TimeToOpenInSeconds() const {  // that are left
    Engine::NotBuilt("CrateDataInfo::TimeToOpenInSeconds");
  }
  virtual int32_t CostToOpen() const {  // in gems, at once
    Engine::NotBuilt("CrateDataInfo::CostToOpen");
  }
  std::shared_ptr<BankDataInfo> GetRelatedBank(const BankFacade& /*bankFacade*/) const {  // null: in none
    Engine::NotBuilt("CrateDataInfo::GetRelatedBank");
  }
  virtual void OpenCrate(bool /*instantOpen*/) { Engine::NotBuilt("CrateDataInfo::OpenCrate"); }

 protected:
  CrateDataInfo() = default;
};

}  // namespace Quib
