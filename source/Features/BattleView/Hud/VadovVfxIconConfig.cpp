#include "source/Features/BattleView/Hud/VadovVfxIconConfig.h"

namespace Quib {

DESCRIBE(VadovVfxIconConfig, void, BuffBackgroundColor, BuffBackgroundMaterial, BuffBackground, BuffIcon, outline);
DESCRIBE(VadovVfxIconConfigAsset, Engine::DataAsset, VadovVfxIconConfig);

}  // namespace Quib
