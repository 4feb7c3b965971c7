#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Stage/RimLightParsedArguments.h"

namespace Quib {

// The light around a fighter.
class VadovRimLightController : public Engine::Component {
 public:
  void Animate(const RimLightParsedArguments& parsedArguments);  // in place of what still runs
  void Reset();                                                  // at once, as before the first one
  DESCRIBED(VadovRimLightController)
};

// Knows whose light has changed since the view was reset: The<VadovRimLightManager>().
class VadovRimLightManager : public Engine::Object {
 public:
  void AddDirtyRimLightController(VadovRimLightController& controller);
  void ResetVadovRimLightControllers();
};

}  // namespace Quib
