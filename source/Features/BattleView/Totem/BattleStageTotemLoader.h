#pragma once

#include "source/Features/BattleView/Totem/StageTotemLoader.h"

namespace Quib {

struct IStageInfo;

// The totem of the stage that is fought. A tap on it asks what it changes. Goes where there is none.
class BattleStageTotemLoader : public StageTotemLoader {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  Engine::Routine ShowTotem();

  std::shared_ptr<IStageInfo> _stageInfo;  // none: nothing can be tapped
  DESCRIBED(BattleStageTotemLoader)
};

}  // namespace Quib
