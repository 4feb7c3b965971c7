#pragma once

#include "engine/scene/Component.h"

namespace Quib {

class AmbianceConfigDataAsset;
class AmbianceManager;

// The stage is dark while nobody is on the mission, except for those whom the tutorial leads there.
class MissionsScenarioLightController : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void SetLightSwitch(bool isOn);

  Engine::Ref<Engine::SceneObject> _stage;   // active while the player is there
  Engine::Ref<Engine::SceneObject> _lights;  // what shines
  Engine::Ref<AmbianceConfigDataAsset> _darkAmbiance;
  Engine::Ref<AmbianceManager> _ambianceManager;
  bool _lightSwitch = true;
  DESCRIBED(MissionsScenarioLightController)
};

}  // namespace Quib
