#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class GIRecipeUpgradePlayerLevel;

struct LevelUpData {  // what the popup shows
  int32_t NewLevel = 0;
};

// Raises the player to the next level, with a popup that celebrates it. Dropped if the experience for it is gone.
class LevelUpRequestQueueCommand : public BaseQueueCommand {
 public:
  explicit LevelUpRequestQueueCommand(std::shared_ptr<GIRecipeUpgradePlayerLevel> recipe);
  bool IsValid() override;
  void Execute() override;

 private:
  std::shared_ptr<GIRecipeUpgradePlayerLevel> _recipe;
};

}  // namespace Quib
