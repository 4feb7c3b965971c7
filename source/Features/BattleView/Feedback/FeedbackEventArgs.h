#pragma once

#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

// What the timeline of an effect asks for. A count above 0: so many more sources hold the effect on the fighter; below:
// fewer; 0: it shows once.
struct PlayVfxEventArgs {
  std::string VfxTag, VfxModifier;  // "once", "persist", "persist_origin"
  std::string EffectType;
  int32_t ChangeCount = 0;
  Engine::Ref<ISceneObject> Target;
};
struct PlayMaterialEventArgs {
  Engine::Color EffectColor;
  Engine::Ref<ISceneObject> Target;
  std::string EffectType, Modifier;  // "blink", "persist"
  int32_t ChangeCount = 0;
  float TransitionDuration = 0, BlinkWaitAmount = 0;  // seconds
  bool ApplyToEyes = false;
};
struct IdleAnimationEventArgs {
  std::string SceneObjectId, IdleStateName;
  int32_t ChangeAmount = 0;
};

}  // namespace Quib
