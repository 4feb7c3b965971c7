#pragma once

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Quib {

// Draws its object over everything in front of it, once the tutorial is over.
class DisableMaterialZTest : public Engine::Component {
 public:
  NESTED_ENUM(EComponentType, MeshRenderer = 0, Graphic = 1, Text = 2)
  void HandleSceneStart() override;

 private:
  Engine::Ref<Engine::Material> OwnMaterial() const;

  EComponentType _componentType = EComponentType::MeshRenderer;
  bool _enableWhenTutorial = false;  // also before the tutorial is over
  DESCRIBED(DisableMaterialZTest)
};

}  // namespace Quib
