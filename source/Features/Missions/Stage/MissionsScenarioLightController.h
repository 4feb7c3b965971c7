#pragma once

#include "engine/scene/Component.h"

namespace Quib {

class AmbianceConfigDataAsset;
class AmbianceManager;

// The stage is dark while no character is on the mission. During the tutorial it is always lit.
class MissionsScenarioLightController : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void SetLightSwitch(bool isOn);

  Engine::Ref<Engine::SceneObject> _stage;   // active while the player looks at the missions
  Engine::Ref<Engine::SceneObject> _lights;  // what shines
  Engine::Ref<AmbianceConfigDataAsset> _darkAmbiance;
  Engine::Ref<AmbianceManager> _ambianceManager;
  bool _lightSwitch = true;
  DESCRIBED(MissionsScenarioLightController)
};

}  // namespace Quib
