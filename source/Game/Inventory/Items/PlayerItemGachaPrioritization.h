#pragma once

#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TPlayerGachaPrioritization;
}
class PrioritizedModelReferenceGroup;

// The gacha wheels that the player is offered.
class PlayerItemGachaPrioritization : public PlayerItemOf<PlayerItemGachaPrioritization> {
 public:
  std::vector<std::shared_ptr<PrioritizedModelReferenceGroup>> GachaPrioritizedModelGroups;

  explicit PlayerItemGachaPrioritization(const Client::TPlayerGachaPrioritization& record);
  void Copy(const PlayerModel& newItem) override;  // throws ArgumentError for another kind
};

}  // namespace Quib
