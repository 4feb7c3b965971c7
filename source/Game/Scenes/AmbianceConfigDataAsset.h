#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// The colours of a scene: a table that turns each colour into another.
struct LutInfo {
  std::string Id;
  Engine::Ref<Engine::Texture> Texture;
  RECORD(LutInfo)
};
struct AmbianceStep {
  std::string LutId;  // "beforeconfig": as before this ambiance
  float TransitionTime = 0;
  float DurationTimeMin = 0, DurationTimeMax = 0;  // seconds that it stays, drawn between them
  float WaitingTime = 0;                           // before its effect is seen
  Engine::Ref<Engine::SceneObject> FXTemplate;
  bool DisableFXOnEndStep = false;
  RECORD(AmbianceStep)
};

// One mood of a scene.
class AmbianceConfigDataAsset : public Engine::DataAsset {
 public:
  std::string Id;  // letter case and spaces around it don't matter
  std::vector<LutInfo> LutInfoList;
  std::vector<AmbianceStep> AmbienceSteps;  // one after the other
  AmbianceStep retraceStep;  // the only step when the scene returns to this mood; without a LutId all steps run

  static std::string KeyOf(const std::string& id);  // as it is compared
  DESCRIBED(AmbianceConfigDataAsset)
};

}  // namespace Quib
