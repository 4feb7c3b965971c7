#pragma once

#include <map>

#include "engine/assets/DataAsset.h"
#include "source/Features/BattleView/Hud/BuffData.h"
#include "source/Features/BattleView/Hud/VadovVfxIconConfig.h"

namespace Quib {

// The look of buffs on fighters, and their order.
class CharacterBuffStackSetup : public Engine::DataAsset {
 public:
  int32_t MaxStack = 1;    // the maximum number of icons for one buff
  int32_t MinCounter = 2;  // from this count on, or if icons are missing, the last icon shows the count

  static int32_t GetPriority(const BuffData& buff);  // the highest first
  VadovVfxIconConfig GetVadovVfxConfigData(const BuffData& buff) const;

 private:
  VadovVfxIconConfig LookOf(Battle::EStatusEffectType type) const;
  VadovVfxIconConfig LookOf(Battle::EPersonalityBuffType type) const;
  VadovVfxIconConfig LookOfSpecial(const std::string& icon) const;

  std::map<Battle::EStatusEffectType, VadovVfxIconConfig> StatusEffects;
  std::map<Battle::EPersonalityBuffType, VadovVfxIconConfig> Personalities;
  VadovVfxIconConfig BossBuff, AssistBuff;
  VadovVfxIconConfig Invalid;  // for a buff without a look
  DESCRIBED(CharacterBuffStackSetup)
};

}  // namespace Quib
