#pragma once

#include "engine/core/Routine.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}

// Brings onto the stage what a battle needs. What can't be had is left out, and the routines end all the same.
class VadovViewLoader : public StagePart {
 public:
  using StagePart::StagePart;

  // Ends when he stands in his place and can show all that he can do.
  Engine::Routine AddCharacter(Engine::Ref<Battle::VadovCharacter> character, int32_t teamOrder);
  Engine::Routine AddStatusVfx();  // the effects of whatever can befall anybody
  Engine::Routine LoadBossMusic();
  void SetRegion(const std::string& regionId);  // the background: the view is busy until it is there
};

}  // namespace Quib
