#include "source/Features/Gacha/WedgeDropFeedbackConfig.h"

namespace Quib {

DESCRIBE(WedgeRewardConfig, Engine::Object, NumberOfVfx, IntervalTime);
DESCRIBE(WedgeDropFeedbackConfig, Engine::DataAsset, Type, DropRewardState, StingToPlay, WedgeRewardConfig,
         GachaBehavior);

}  // namespace Quib
