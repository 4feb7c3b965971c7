#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Material;
}  // namespace Engine

namespace Quib {

// The material of the graphic on its object; without one, that of the beginning.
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
