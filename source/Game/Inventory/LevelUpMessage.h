#pragma once

#include <memory>
#include <vector>

namespace Quib {

class GIItemDropEntity;
class PlayerItem;
class PlayerItemBank;

// Message: the player has come to another level, or to experience that the server still has to confirm.
struct LevelUpMessage {
  std::shared_ptr<PlayerItem> Experience;
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  std::vector<std::shared_ptr<PlayerItemBank>> NewBuildings;
};
struct LevelUpRefusedMessage {};  // the player stays at the present level

}  // namespace Quib
