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
  bool Assigned = false;  // to the bank; else it was opened
  std::shared_ptr<PlayerItemBank> BankPlayerItem;
  std::shared_ptr<PlayerItemCrate> CratePlayerItem;
};
struct FeatureUnlockedMessage {
  EPlayerItemType Feature = EPlayerItemType::Unkown;  // the kind of its unlocker
};
struct EnqueuedRegionUnlockCommand {  // the player has a region whose unlocking is still to be shown
  std::string RegionId;
};

// ---- Energies

struct EnergyCacheReadyMessage {};    // all energies of the catalogue are known and refill themselves
struct WarEnergyItemUpdatedMessage {  // the energy for which the present war is fought
  std::string warEnergyId;
};

}  // namespace Quib
