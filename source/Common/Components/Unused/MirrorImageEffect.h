#pragma once

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Quib {

// On a camera: a renderer draws its picture through this material, which turns it round.
class MirrorImageEffect : public Engine::Component {
 public:
  Engine::Ref<Engine::Material> Material() const { return _material; }
  void HandleCreation() override;

 private:
  Engine::Ref<Engine::Material> _material;
  DESCRIBED(MirrorImageEffect)
};

}  // namespace Quib
