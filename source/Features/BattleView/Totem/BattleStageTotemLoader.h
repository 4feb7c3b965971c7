#pragma once

#include "source/Features/BattleView/Totem/StageTotemLoader.h"

namespace Quib {

struct IStageInfo;

// Shows the totem of the battle's stage; a tap on it explains the stage's rules. Destroys itself if the stage has none.
class BattleStageTotemLoader : public StageTotemLoader {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  Engine::Routine ShowTotem();

  std::shared_ptr<IStageInfo> _stageInfo;  // null: the totem can't be tapped yet
  DESCRIBED(BattleStageTotemLoader)
};

}  // namespace Quib
