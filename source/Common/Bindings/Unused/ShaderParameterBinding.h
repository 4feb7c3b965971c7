#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Material;
}  // namespace Engine

namespace Quib {

// A number, picture or colour that the shader of a graphic or renderer asks for.
class ShaderParameterBinding : public Binding {
 public:
  void HandleCreation() override { TryInitialize(); }
  void SetValue(const Engine::Any& value) override;
  void TryInitialize();

 private:
  Engine::Ref<Engine::Graphic> _graphic;  // null: the renderer of the object
  std::string _shaderProperty;
  bool _mustDuplicateMaterial = false;  // else the parameter changes for all that share the material
  Engine::Ref<Engine::Material> _material;
  Engine::NameId _propertyId;
  bool _isInitialized = false;
  DESCRIBED(ShaderParameterBinding)
};

// One more number or picture for the material that a ShaderParameterBinding of the same object has prepared.
class DependentShaderParameterBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  void Initialize(Engine::Ref<Engine::Material> dependentMaterial);

 private:
  std::string _shaderProperty;
  Engine::Any _cachedValue;  // came before the material
  Engine::Ref<Engine::Material> _material;
  Engine::NameId _propertyId;
  bool _isInitialized = false;
  DESCRIBED(DependentShaderParameterBinding)
};

}  // namespace Quib
