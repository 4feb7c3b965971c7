/*
 * Selects a material from an authored list by a bound index and puts it on the image or renderer
 * found in HandleCreation.
 */
#include "source/Common/Bindings/Unused/MaterialBindings.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(IndexBasedImageMaterialBinding, Binding, _sources);
DESCRIBE(IndexBasedMeshMaterialBinding, Binding, _materials);

void IndexBasedImageMaterialBinding::HandleCreation() { _image = Owner().Find<Engine::Image>(); }

void IndexBasedImageMaterialBinding::SetValue(const Engine::Any& value) {
  // The fallback of -1 ends in the range check below, so it changes nothing.
  const int64_t index = value.ToInt(-1);
  if (!_image || index < 0 || size_t(index) >= _sources.size() || !_sources[size_t(index)]) return;
  _image->Material = _sources[size_t(index)];
}

void IndexBasedMeshMaterialBinding::HandleCreation() { _renderer = Owner().Find<Engine::Renderer>(); }

void IndexBasedMeshMaterialBinding::SetValue(const Engine::Any& value) {
  const int64_t index = value.ToInt(-1);
  if (!_renderer || index < 0 || size_t(index) >= _materials.size()) return;
  auto& materials = _renderer->SharedMaterials;
  // Makes a slot so that front() is valid; where there are more slots, those after the first keep
  // their materials.
  if (materials.empty()) materials.resize(1);
  materials.front() = _materials[size_t(index)];
}

}  // namespace Quib
