/*
 * Blends the light by writing four values into the body's materials, while a shader keyword
 * switches the effect. Animate sets _target and starts the routine Change, which moves from _last,
 * the values written most recently, towards it. The first Change after a reset registers the
 * controller with the manager, which later resets all the registered ones together.
 */
#include "source/Features/BattleView/Stage/VadovRimLightController.h"

#include "engine/render/Renderer.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovRimLightController, Engine::Component);

static constexpr const char* TARGET_SHADER_NAME = "Fablorn/Characters/Body";
static constexpr const char* ENABLE_KEYWORD = "VADOV_RIM_LIGHT";
static const Engine::NameId LERP_PROPERTY = "_VadovRimLightLerpValue";
static const Engine::NameId COLOR_PROPERTY = "_VadovRimLightColor";
static const Engine::NameId DIRECTION_PROPERTY = "_VadovRimLightDirection";
static const Engine::NameId INTENSITY_PROPERTY = "_VadovRimLightIntensity";

// ---- The materials of the fighter's body

void VadovRimLightController::CheckLoadMaterials() {
  // The search runs once until Reset clears the flag, so body materials added in between aren't
  // found.
  if (std::exchange(_areMaterialsLoaded, true)) return;
  for (Engine::Renderer* renderer : Owner().FindAllBelow<Engine::Renderer>(true)) {
    for (const auto& material : renderer->Materials()) {
      const bool isBody = material && material->Shader && material->Shader->Name == TARGET_SHADER_NAME;
      if (isBody) _materialInstances.push_back(material);
    }
  }
}

void VadovRimLightController::Write(const Light& light) {
  // Remembered even if there are no materials, because Animate and Change take their starting
  // values from here.
  _last = light;
  for (const auto& material : _materialInstances) {
    if (!material) continue;
    material->Set(LERP_PROPERTY, light.LerpValue);
    material->Set(COLOR_PROPERTY, light.Color);
    material->Set(DIRECTION_PROPERTY, Engine::Vector4{light.Direction.X, light.Direction.Y, light.Direction.Z, 0});
    material->Set(INTENSITY_PROPERTY, light.Intensity);
  }
}

void VadovRimLightController::SetRimLightEnabled(bool isEnabled) {
  for (const auto& material : _materialInstances) {
    if (!material) continue;
    if (isEnabled) {
      material->Keywords.insert(ENABLE_KEYWORD);
    } else {
      material->Keywords.erase(ENABLE_KEYWORD);
    }
  }
}

// ---- Changing the light

void VadovRimLightController::Animate(const RimLightParsedArguments& parsedArguments) {
  CheckLoadMaterials();
  Light now = _last;
  if (parsedArguments.SetColor) {
    _target.Color = parsedArguments.Color;
    // The first change from the default is immediate.
    if (!std::exchange(_colorHasChangedFromDefault, true)) now.Color = _target.Color;
  }
  if (parsedArguments.SetDirection) {
    _target.Direction = parsedArguments.Direction;
    if (!std::exchange(_directionHasChangedFromDefault, true)) now.Direction = _target.Direction;
  }
  // Intensity has no immediate first change: it blends from the last value, even after a reset.
  if (parsedArguments.SetIntensity) _target.Intensity = parsedArguments.Intensity;
  // Must come before the routine, whose start is read from _last; otherwise the immediate colour
  // and direction would be blended instead.
  Write(now);
  StopRoutine(_routine);
  // On an inactive object the new target is kept, but no blend runs and the keyword stays as it
  // was.
  if (!Owner().IsActiveInScene()) return;
  _routine =
      StartRoutine(Change(parsedArguments.OnOrOff == EOnOffParameter::On, parsedArguments.TransitionTimeInSeconds));
}

Engine::Routine VadovRimLightController::Change(bool isOn, float seconds) {
  SetAsDirty();
  // A fade to off needs the keyword until its end to be visible. Switching off at once doesn't.
  if (isOn || seconds > 0) SetRimLightEnabled(true);
  Light start = _last;
  if (!isOn) start.LerpValue = 1;
  _target.LerpValue = isOn ? 1 : 0;
  float elapsed = 0;
  do {
    // With 2 seconds and 0.5 elapsed, part is 0.25, so an intensity going from 1.3 to 2.3 is
    // written as 1.55. With 0 seconds nothing is divided, and the single pass writes the target
    // itself.
    const float part = seconds > 0 ? elapsed / seconds : 1;
    Write({Engine::Lerp(start.Color, _target.Color, part), Engine::Lerp(start.Direction, _target.Direction, part),
           Engine::Lerp(start.Intensity, _target.Intensity, part),
           Engine::Lerp(start.LerpValue, _target.LerpValue, part)});
    elapsed += Engine::Time::Delta();
    co_await Engine::NextFrame();
  } while (elapsed < seconds);
  if (!isOn) SetRimLightEnabled(false);
}

// ---- Resetting

void VadovRimLightController::SetAsDirty() {
  // The flag keeps a controller from being listed twice between two resets.
  if (!std::exchange(_isDirty, true)) The<VadovRimLightManager>()->AddDirtyRimLightController(*this);
}

void VadovRimLightController::Reset() {
  StopRoutine(_routine);
  const float lastIntensity = _last.Intensity;  // the next change starts from this intensity
  _target = {};
  _colorHasChangedFromDefault = _directionHasChangedFromDefault = false;
  // Writing the defaults and removing the keyword must precede the clearing, as both go through
  // _materialInstances.
  Write({.Intensity = lastIntensity});
  SetRimLightEnabled(false);
  _materialInstances.clear();
  _areMaterialsLoaded = _isDirty = false;
}

void VadovRimLightManager::AddDirtyRimLightController(VadovRimLightController& controller) {
  _dirtyVadovRimLightControllers.push_back(controller);
}
void VadovRimLightManager::ResetVadovRimLightControllers() {
  // The list is emptied before the loop, so controllers can register again. Those that no longer
  // exist are skipped.
  for (const auto& controller : std::exchange(_dirtyVadovRimLightControllers, {})) {
    if (controller) controller->Reset();
  }
}

}  // namespace Quib
