#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Material;
}  // namespace Engine

namespace Quib {

// Sets the material of the graphic on its object, or the default one if there is no value.
class MaterialMaskBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Material> _defaultMaterial;
  Engine::Ref<Engine::Graphic> _graphic;
  DESCRIBED(MaterialMaskBinding)
};

}  // namespace Quib
