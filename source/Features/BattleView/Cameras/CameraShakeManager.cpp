/*
 * Plays one noise-driven shake at a time by writing the local position and angles of its object
 * each frame. A message brings its preset straight to HandleShake(), while the `camerashake`
 * command first loads the setup, looks the preset up by name and hands it to the camera manager.
 * When a shake ends or the component is disabled, Rest() puts the object back.
 */
#include "source/Features/BattleView/Cameras/CameraShakeManager.h"

#include "engine/core/Random.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"
#include "source/Features/BattleView/Cameras/ListenToMessages.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/Stage/CameraManager.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(CameraShakeManager, Engine::Component);

static const AnimationCommand _cameraShake("camerashake", {1}, [](CommandCall& call) {
  CameraManager& cameras = *call.View.Cameras;
  call.View.Assets->Load<VadovCameraShakeSetup>(VadovCameraShakeSetup::Path)
      .WhenDone(Engine::Bind(&cameras, [&cameras, name = call[0]](const Engine::Ref<VadovCameraShakeSetup>& setup) {
        if (setup) cameras.ShakeStageCamera(setup->GetPresetData(name));
      }));
});

void CameraShakeManager::Listen(bool isOn) { ListenToMessages<&CameraShakeManager::HandleShake>(this, isOn); }
void CameraShakeManager::HandleDisable() {
  Listen(false);
  // Stopped before Rest(), so that the routine can't move the object again afterwards.
  StopRoutine(_shake);
  Rest();
}
void CameraShakeManager::HandleShake(const ShakeCameraMessage& message) { PlayCameraShake(message.PresetData); }

void CameraShakeManager::PlayCameraShake(const Engine::Ref<ShakePresetData>& presetData) {
  // A null preset leaves the running shake alone.
  if (!presetData) return;
  StopRoutine(_shake);
  _shake = StartRoutine(Shake(presetData));
}

// Returns three independent values from one noise field, each around 0.
static Engine::Vector3 NoiseAt(float place) {
  using Engine::Random;
  // The samples walk along the field's two axes and its diagonal, so one `place` gives three
  // different courses.
  return Engine::Vector3{Random::Noise(place, 0), Random::Noise(0, place), Random::Noise(place, place)} -
         Engine::Vector3{0.5f, 0.5f, 0.5f};
}
static Engine::Vector3 Scale(Engine::Vector3 a, Engine::Vector3 b) { return {a.X * b.X, a.Y * b.Y, a.Z * b.Z}; }

// One shake, from its start to its end. Each frame advances it twice, once for the position and once for the rotation,
// so fades take half their time.
struct ActiveShake {
  const Engine::Ref<ShakePresetData> Preset;
  // Initializers run in the order of declaration: `Strength` needs `IsHeld`, which needs `Preset`.
  bool IsHeld = Preset->FadeInDelay > 0;  // the shake grows, or stays at its full strength
  float Strength = IsHeld ? 0 : 1;
  float Place = float(Engine::Random::Range(-100, 100));

  bool IsOver() const { return !IsHeld && Strength <= 0; }
  Engine::Vector3 Step() {
    const Engine::Vector3 noise = NoiseAt(Place);
    const float seconds = Engine::Time::Delta();
    if (IsHeld) {
      // With a FadeInDelay of 0.2 and frames of 0.025 s each step adds 0.125, so full strength
      // takes 8 steps, or 4 frames: 0.1 s.
      if (Strength < 1) Strength += seconds / Preset->FadeInDelay;
      // Without a fade-out the shake stays held until it is replaced or disabled, and the division
      // by FadeOutDelay below isn't reached.
      IsHeld = Strength < 1 || Preset->FadeOutDelay <= 0;
      Place += seconds * Preset->Roughness;
    } else {
      Strength -= seconds / Preset->FadeOutDelay;
      // The falling strength also slows the walk through the noise, so the shake calms down as it
      // weakens.
      Place += seconds * Preset->Roughness * Strength;
    }
    return noise * (Preset->Magnitude * Strength);
  }
};

// The preset is taken by value: the coroutine's frame then keeps its own reference across the
// waits.
Engine::Routine CameraShakeManager::Shake(Engine::Ref<ShakePresetData> preset) {
  // With neither fade there is no shake, just the return to rest.
  const bool hasTime = preset->FadeInDelay > 0 || preset->FadeOutDelay > 0;
  for (ActiveShake shake{preset}; hasTime && !shake.IsOver();) {
    Owner().SetLocalPosition(Scale(shake.Step(), preset->PositionInfluence));
    Owner().SetLocalAngles(Scale(shake.Step(), preset->RotationInfluence));
    co_await Engine::NextFrame();
  }
  Rest();
}

void CameraShakeManager::Rest() {
  Owner().SetLocalPosition({});
  Owner().SetLocalRotation({});
}

}  // namespace Quib
