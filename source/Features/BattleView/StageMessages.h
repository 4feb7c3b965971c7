#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Type.h"

// Messages about the stage of a battle.
namespace Quib {

namespace Battle {
class BattleInstance;
class VadovModel;
}  // namespace Battle
class VadovMaestro;
struct ISceneObject;
struct IVadovView;

class ShakePresetData;
enum class EStage : int32_t;

struct VadovMaestroInitializationFinishedMessage {  // the battle is built; its fighters are loaded next
  Engine::Ref<Quib::VadovMaestro> VadovMaestro;     // null: there is no battle
  Battle::VadovModel* VadovModel = nullptr;
  Engine::Ref<IVadovView> VadovView;
};
struct StageChangeMessage {
  EStage Stage = {};
  bool ShouldMirrorImage = false;  // mirrored, because a defender acts in close-up
};
struct ExitVadovCameraMessage {};  // the close-up ends
struct ShakeCameraMessage {
  Engine::Ref<ShakePresetData> PresetData;
};
struct DamageOutcomeMessage {
  bool IsCriticalHit = false;
  std::string PerpetratorId, PerpetratorName, TargetName;
};
struct EnterVadovCameraMessage {                              // the close-up begins
  std::vector<Engine::Ref<ISceneObject>> SelectedCharacters;  // the attacker, then the defenders
};
struct FadeCommandMessage {
  bool FadeOut = false;
  std::string FadeType;  // of a fade in
};
struct AmbianceContext {  // changes the scene's mood
  NESTED_ENUM(EOrigin, AnimationTrigger, BattleEffect)
  std::string Ambiance;
  float OverrideTransitionTime = 0;  // seconds
  EOrigin Origin = EOrigin::BattleEffect;
};
struct SetRetraceAmbianceMessage {};  // brings back the last mood that a battle effect has set
struct EndMatchMessage {
  std::shared_ptr<Battle::BattleInstance> EndedBattleInstance;
  int32_t Stars = 0;
  bool WonBattle = false, IsSurrender = false;
};

}  // namespace Quib
