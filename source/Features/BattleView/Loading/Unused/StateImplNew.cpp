#include "source/Features/BattleView/Loading/Unused/StateImplNew.h"

namespace Quib {

DESCRIBE(StateImplNew, Engine::DataAsset);

}  // namespace Quib
