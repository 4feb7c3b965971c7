/*
 * Picks one material, at creation or at the first value if that comes sooner, and writes bound
 * values into it. The same step hands the material to the dependent bindings on the object, which
 * hold back their latest value until then.
 */
#include "source/Common/Bindings/Unused/ShaderParameterBinding.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(ShaderParameterBinding, Binding, _graphic, _shaderProperty, _mustDuplicateMaterial);
DESCRIBE(DependentShaderParameterBinding, Binding, _shaderProperty);

// Colours are left out, so a dependent binding ignores them; ShaderParameterBinding adds its own
// check for them.
static bool IsNumberOrTexture(const Engine::Any& value) {
  return value.Is<float>() || value.Is<int32_t>() || value.As<Engine::Texture>();
}

void ShaderParameterBinding::TryInitialize() {
  // The flag is set before the work, so a later call from SetValue doesn't copy the material
  // again.
  if (std::exchange(_isInitialized, true)) return;
  _propertyId = _shaderProperty;
  if (_graphic && _graphic->Material) {
    if (_mustDuplicateMaterial) _graphic->Material = Engine::CopyAsset(_graphic->Material);
    _material = _graphic->Material;
  } else if (auto renderer = Owner().Find<Engine::MeshRenderer>()) {
    const auto& materials = _mustDuplicateMaterial ? renderer->Materials() : renderer->SharedMaterials;
    if (!materials.empty()) _material = materials.front();
  }
  for (auto* binding : Owner().FindAll<DependentShaderParameterBinding>()) binding->Initialize(_material);
}

void ShaderParameterBinding::SetValue(const Engine::Any& value) {
  TryInitialize();
  if (_material && (IsNumberOrTexture(value) || value.Is<Engine::Color>())) _material->Set(_propertyId, value);
}

void DependentShaderParameterBinding::Initialize(Engine::Ref<Engine::Material> dependentMaterial) {
  if (std::exchange(_isInitialized, true)) return;
  _propertyId = _shaderProperty;
  _material = std::move(dependentMaterial);
  // The flag is already set, so the held value now goes to the material instead of back into the
  // cache.
  SetValue(std::exchange(_cachedValue, {}));
}

void DependentShaderParameterBinding::SetValue(const Engine::Any& value) {
  if (!_isInitialized) {
    _cachedValue = value;
  } else if (_material && IsNumberOrTexture(value)) {
    _material->Set(_propertyId, value);
  }
}

}  // namespace Quib
