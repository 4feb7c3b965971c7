#pragma once

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

struct PlayMaterialEventArgs;

// How effects change the look of one fighter: tinted, frozen, half hidden. Each lasts as long as something holds it, and
// the topmost one shows.
class MaterialSwapManager : public Engine::Object {
 public:
  explicit MaterialSwapManager(Engine::SceneObject& fighter) : _fighter(fighter) {}

  void UpdatePersistentEffect(const PlayMaterialEventArgs& e);
  void UpdatePersistentEffectCount(const std::string& effectName, int32_t changeCount,
                                   float transitionDuration);  // unseen
  void BlinkColorOnce(const PlayMaterialEventArgs& e);

  void ChangeMaterialShader(const std::string& effectName, bool applyToEyes);  // whatever else shows
  void ChangeMaterialShader(bool applyToEyes);                                 // back to what lasts
  void ResetDefaultShaders();                                                  // as if nothing lasted

 private:
  Engine::Ref<Engine::SceneObject> _fighter;
};

}  // namespace Quib
