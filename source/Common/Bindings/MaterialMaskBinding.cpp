#include "source/Common/Bindings/MaterialMaskBinding.h"

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(MaterialMaskBinding, Binding, _defaultMaterial);

void MaterialMaskBinding::HandleCreation() {
  _graphic = Owner().Find<Engine::Graphic>();
  if (_graphic && !_defaultMaterial) _defaultMaterial = _graphic->Material;
}

void MaterialMaskBinding::SetValue(const Engine::Any& value) {
  if (!_graphic) return;
  auto* material = value.As<Engine::Material>();
  _graphic->Material = material ? Engine::Ref(material) : _defaultMaterial;
}

}  // namespace Quib
