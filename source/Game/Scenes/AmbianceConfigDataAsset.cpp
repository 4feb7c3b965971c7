#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

namespace Quib {

DESCRIBE(LutInfo, void, Id, Texture);
DESCRIBE(AmbianceStep, void, LutId, TransitionTime, DurationTimeMin, DurationTimeMax, WaitingTime, FXTemplate,
         DisableFXOnEndStep);
DESCRIBE(AmbianceConfigDataAsset, Engine::DataAsset, Id, LutInfoList, AmbienceSteps, retraceStep);

}  // namespace Quib
