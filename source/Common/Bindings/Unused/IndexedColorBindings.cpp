/*
 * Puts colours into images and materials. Targets are found in HandleCreation, which has to run
 * before SetValue can have an effect. Three of the bindings get their colour through
 * EvoMaterialInfoDataSource::FindColor, and the generic one takes it straight from the value.
 * Where a colour or target is missing, the old colour stays.
 */
#include "source/Common/Bindings/Unused/IndexedColorBindings.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/Unused/EvoMaterialInfo.h"

namespace Quib {

DESCRIBE(ImageColorBinding, Binding, ColorIndex, IndexedSource, _image);
DESCRIBE(IndexedSetRendererEmissionColorBinding, Binding, ColorIndex, IndexedSource);
DESCRIBE(MaterialColorGenericBinding, Binding, _shaderParameter);
DESCRIBE(MaterialColorBinding, MaterialColorGenericBinding, ColorIndex, IndexedSource);

void ImageColorBinding::HandleCreation() {
  // An image assigned beforehand wins over the one on the owner.
  if (!_image) _image = Owner().Find<Engine::Image>();
}

void ImageColorBinding::SetValue(const Engine::Any& value) {
  const auto color = EvoMaterialInfoDataSource::FindColor(IndexedSource, value, ColorIndex);
  if (color && _image) _image->Color = *color;
}

void IndexedSetRendererEmissionColorBinding::HandleCreation() { _meshRenderer = Owner().Find<Engine::MeshRenderer>(); }

void IndexedSetRendererEmissionColorBinding::SetValue(const Engine::Any& value) {
  const auto color = EvoMaterialInfoDataSource::FindColor(IndexedSource, value, ColorIndex);
  // The check for an empty list must come before front() below.
  if (!color || !_meshRenderer || _meshRenderer->Materials().empty()) return;
  if (const auto& material = _meshRenderer->Materials().front()) material->Set("_Emission", *color);
}

void MaterialColorGenericBinding::HandleCreation() {
  // The id is taken once here, so a later change of _shaderParameter has no effect.
  _shaderId = _shaderParameter;
  // A renderer takes precedence: even if it has no materials, the graphic is not tried, and
  // _material stays unset.
  if (auto renderer = Owner().Find<Engine::Renderer>()) {
    if (!renderer->Materials().empty()) _material = renderer->Materials().front();
  } else if (auto graphic = Owner().Find<Engine::Graphic>()) {
    _material = graphic->Material;
  }
}

void MaterialColorGenericBinding::SetValue(const Engine::Any& value) {
  const auto* color = value.As<Engine::Color>();
  if (color && _material) _material->Set(_shaderId, *color);
}

void MaterialColorBinding::SetValue(const Engine::Any& value) {
  const auto color = EvoMaterialInfoDataSource::FindColor(IndexedSource, value, ColorIndex);
  // Hands the found colour on as the value, so the base does the material check and the write.
  if (color) MaterialColorGenericBinding::SetValue(*color);
}

}  // namespace Quib
