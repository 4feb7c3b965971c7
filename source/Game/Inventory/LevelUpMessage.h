#pragma once

#include <memory>
#include <vector>

namespace Quib {

class GIItemDropEntity;
class PlayerItem;
class PlayerItemBank;

// Message: the player has reached another level, or got experience that the server hasn't confirmed yet.
struct LevelUpMessage {
  std::shared_ptr<PlayerItem> Experience;
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  std::vector<std::shared_ptr<PlayerItemBank>> NewBuildings;
};
struct LevelUpRefusedMessage {};  // the player stays at the current level

}  // namespace Quib
