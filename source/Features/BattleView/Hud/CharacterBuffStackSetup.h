#pragma once

#include <map>

#include "engine/assets/DataAsset.h"
#include "source/Features/BattleView/Hud/BuffData.h"
#include "source/Features/BattleView/Hud/VadovVfxIconConfig.h"

namespace Quib {

// How the buffs of fighters look, and which come first.
class CharacterBuffStackSetup : public Engine::DataAsset {
 public:
  int32_t MaxStack = 1;    // icons that one buff shows at most
  int32_t MinCounter = 2;  // from this number on it is written on the last icon, also where icons are missing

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
