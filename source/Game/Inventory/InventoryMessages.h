#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

class GIItemDropEntity;
class PlayerItemBank;
class PlayerItemCrate;

// ---- What the player has got

struct PurchasedItemMessage {
  std::shared_ptr<PlayerModel> NewItem;
  std::vector<std::shared_ptr<PlayerItem>> ItemDrops;  // what came with it
};
struct NewCharacterUnlockedMessage : PurchasedItemMessage {};
struct RewardDropMessage {  // rewards to show
  std::string RewardId;
  std::vector<std::shared_ptr<GIItemDropEntity>> Drops;
};
struct CharacterRewardDropMessage : RewardDropMessage {
  std::string CharacterId;
};
struct AssignCrateMessage {
  bool Assigned = false;  // true: put into the bank; false: opened
  std::shared_ptr<PlayerItemBank> BankPlayerItem;
  std::shared_ptr<PlayerItemCrate> CratePlayerItem;
};
struct FeatureUnlockedMessage {
  EPlayerItemType Feature = EPlayerItemType::Unkown;  // the kind of its unlocker
};
struct EnqueuedRegionUnlockCommand {  // the player has got a region, and its unlocking hasn't been shown yet
  std::string RegionId;
};

// ---- Energies

struct EnergyCacheReadyMessage {};    // the catalogue's energies were loaded, or may have changed
struct WarEnergyItemUpdatedMessage {  // the energy that the current war uses
  std::string warEnergyId;
};

}  // namespace Quib
