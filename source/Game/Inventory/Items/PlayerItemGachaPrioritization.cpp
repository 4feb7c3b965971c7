#include "source/Game/Inventory/Items/PlayerItemGachaPrioritization.h"

#include "engine/core/Error.h"
#include "protocol/gacha.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"

namespace Quib {

PlayerItemGachaPrioritization::PlayerItemGachaPrioritization(const Client::TPlayerGachaPrioritization& record)
    : PlayerItemOf(record.Id, record.Id, EPlayerItemType::Gacha, 0) {
  for (const auto& group : record.GachaReferenceGroupList) {
    GachaPrioritizedModelGroups.push_back(std::make_shared<PrioritizedModelReferenceGroup>(group));
  }
}

void PlayerItemGachaPrioritization::Copy(const PlayerModel& newItem) {
  if (!dynamic_cast<const PlayerItemGachaPrioritization*>(&newItem)) {
    throw Engine::ArgumentError("[PlayerItemGachaPrioritization::Copy] copying invalid player item");
  }
  PlayerItemOf::Copy(newItem);
}

}  // namespace Quib
