#pragma once

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Stage/RimLightParsedArguments.h"

namespace Quib {

// The light around a fighter.
class VadovRimLightController : public Engine::Component {
 public:
  void Animate(const RimLightParsedArguments& parsedArguments);  // replaces a running change
  void Reset();                                                  // switches the light off at once

 private:
  struct Light {
    Engine::Color Color = RimLightParsedArguments::DefaultColor;
    Engine::Vector3 Direction = RimLightParsedArguments::DefaultDirection;
    float Intensity = RimLightParsedArguments::DefaultIntensity;
    float LerpValue = 0;  // 0: no light, 1: its full effect
  };
  void CheckLoadMaterials();
  void Write(const Light& light);
  void SetRimLightEnabled(bool isEnabled);
  void SetAsDirty();
  Engine::Routine Change(bool isOn, float seconds);

  std::vector<Engine::Ref<Engine::Material>> _materialInstances;  // of the fighter's body
  bool _areMaterialsLoaded = false;
  bool _isDirty = false;  // it has changed since the last reset
  bool _colorHasChangedFromDefault = false, _directionHasChangedFromDefault = false;
  Light _target, _last;
  Engine::RoutineHandle _routine;
  DESCRIBED(VadovRimLightController)
};

// Keeps track of changed lights, to reset them with the view: The<VadovRimLightManager>().
class VadovRimLightManager : public Engine::Object {
 public:
  void AddDirtyRimLightController(VadovRimLightController& controller);
  void ResetVadovRimLightControllers();

 private:
  std::vector<Engine::Ref<VadovRimLightController>> _dirtyVadovRimLightControllers;
};

}  // namespace Quib
