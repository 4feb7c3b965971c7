#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(LutInfo, void, Id, Texture);
DESCRIBE(AmbianceStep, void, LutId, TransitionTime, DurationTimeMin, DurationTimeMax, WaitingTime, FXTemplate,
         DisableFXOnEndStep);
DESCRIBE(AmbianceConfigDataAsset, Engine::DataAsset, Id, LutInfoList, AmbienceSteps, retraceStep);

std::string AmbianceConfigDataAsset::KeyOf(const std::string& id) {
  const size_t first = id.find_first_not_of(' ');
  if (first == std::string::npos) return "";
  return Engine::ToLower(id.substr(first, id.find_last_not_of(' ') + 1 - first));
}

}  // namespace Quib
