/*
 * Applies entries of authored tables to images, meshes, texts and renderers. The image and mesh
 * bindings turn the value into a list and entry with PlaceOf before they ask the source, while the
 * text and font bindings hand the raw value to FindColor. The last two use no such source: one
 * swaps whole material lists, the other packs star counts into colour channels.
 */
#include "source/Common/Bindings/Unused/IndexedVisualBindings.h"

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/Unused/EvoMaterialInfo.h"
#include "source/Common/Bindings/Unused/EvoMeshInfo.h"
#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/MeshImage.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/Util/EnumExtensions.h"

namespace Quib {

DESCRIBE(IndexedSetImageBinding, Binding, IndexedSource);
DESCRIBE(IndexedSetMeshMaterialBinding, Binding, IndexedSource, IndexedMeshSource, IgnoreFirstElement,
         ForceFirstElementToZero, MeshId, Flags);
DESCRIBE(IndexedSetTextColorBinding, Binding, ColorIndex, IndexedSource);
DESCRIBE(IndexedSetFontFxColorBinding, Binding, BevelShadowIndex, BevelHighlightIndex, GradientStartIndex,
         GradientEndIndex, IndexedSource);
DESCRIBE(IndexBasedMeshMaterialsBinding::Materials, void, materials);
DESCRIBE(IndexBasedMeshMaterialsBinding, Binding, _materials);
DESCRIBE(TazoStarIndexedMeshColorBinding, Binding, _meshMaterials, _meshImage);

// A bare number becomes an entry of list 0, counted from 0, whereas the source itself would count
// it from 1: 3 means entry 3 here, but entry 2 when passed on raw. Any other kind of value, or
// none, becomes list 0, entry 0.
static Indexed2DValue PlaceOf(const Engine::Any& value) {
  if (const auto* place = value.As<Indexed2DValue>()) return *place;
  const auto* entry = value.As<int32_t>();
  return {0, entry ? *entry : 0};
}

void IndexedSetImageBinding::HandleCreation() { _image = Owner().Find<Engine::Image>(); }

void IndexedSetImageBinding::SetValue(const Engine::Any& value) {
  // The check for None has to come before PlaceOf, which would turn it into the first entry.
  if (!_image || !IndexedSource || value.IsNone()) return;
  const EvoMaterialInfo* entry = IndexedSource->GetData(PlaceOf(value));
  if (!entry || !entry->ColorPreset) return;
  // All three are overwritten together, so an entry with a null sprite or LevelMaterial clears
  // what the image had.
  _image->Sprite = entry->ColorPreset->Source;
  _image->Material = entry->LevelMaterial;
  _image->Color = entry->ColorPreset->LevelColor;
}

void IndexedSetMeshMaterialBinding::HandleCreation() { _meshImageMaterial = Owner().Find<IMeshImageMaterial>(); }

void IndexedSetMeshMaterialBinding::SetValue(const Engine::Any& value) {
  if (!_meshImageMaterial || !IndexedSource) return;
  Indexed2DValue place = PlaceOf(value);
  // Runs before both lookups, so the material entry and the mesh shift together.
  if (IgnoreFirstElement && place.Y == 0) place.Y = 1;
  if (ForceFirstElementToZero) place.X = 0;
  const EvoMaterialInfo* entry = IndexedSource->GetData(place);
  if (!entry) return;

  const auto sets = [this](EIndexedSetMeshMaterialFlag part) { return EnumExtensions::All(Flags, part); };
  if (IndexedMeshSource && sets(EIndexedSetMeshMaterialFlag::Mesh)) {
    // The mesh source counts Y from 1, but the material lists count it from 0. So Y of 2 takes the
    // third material entry and, if there are enough meshes, the second mesh; 0 and 1 share the
    // first mesh.
    _meshImageMaterial->SetMesh(IndexedMeshSource->GetData(Indexed2DValue{MeshId, place.Y}));
  }
  if (sets(EIndexedSetMeshMaterialFlag::Material)) _meshImageMaterial->SetMaterial(entry->Material);
  if (sets(EIndexedSetMeshMaterialFlag::Texture)) _meshImageMaterial->SetTexture(entry->GetTexture());
  // Comes last, after the selected parts have been handed over.
  _meshImageMaterial->Initialize(true);
}

void IndexedSetTextColorBinding::SetValue(const Engine::Any& value) {
  // Looked up on use, and again with each value until a label is found.
  if (!_text) _text = Owner().Find<Engine::Label>();
  const auto color = EvoMaterialInfoDataSource::FindColor(IndexedSource, value, ColorIndex);
  if (color && _text) _text->Color = *color;
}

void IndexedSetFontFxColorBinding::SetValue(const Engine::Any& value) {
  if (!_fontFX) _fontFX = Owner().Find<FontFX>();
  const auto find = [&](int32_t index) { return EvoMaterialInfoDataSource::FindColor(IndexedSource, value, index); };
  const auto shadow = find(BevelShadowIndex), highlight = find(BevelHighlightIndex);
  const auto start = find(GradientStartIndex), end = find(GradientEndIndex);
  // All four colours are found before the first is written, so the letters never show a mix of two
  // presets.
  if (!_fontFX || !shadow || !highlight || !start || !end) return;
  _fontFX->BevelShadowColor = *shadow;
  _fontFX->BevelHighlightColor = *highlight;
  _fontFX->GradientStartColor = *start;
  _fontFX->GradientEndColor = *end;
}

void IndexBasedMeshMaterialsBinding::HandleCreation() { _renderer = Owner().Find<Engine::Renderer>(); }

void IndexBasedMeshMaterialsBinding::SetValue(const Engine::Any& value) {
  // With an empty table the value isn't even read, so its kind doesn't matter then.
  if (_materials.empty()) return;
  const int32_t index = value.Get<int32_t>();
  // Replaces the whole list, so the number of material slots may change with the index.
  if (index >= 0 && index < std::ssize(_materials)) _renderer->SharedMaterials = _materials[size_t(index)].materials;
}

// No value counts as zero stars. One of the two targets must be set, and _meshMaterials wins if
// both are.
void TazoStarIndexedMeshColorBinding::SetValue(const Engine::Any& value) {
  const auto stars = value.IsNone() ? Battle::CharacterStarsData::Zero : value.Get<Battle::CharacterStarsData>();
  Engine::Color color = _meshMaterials ? _meshMaterials->Color() : _meshImage->Color;
  // Each channel holds two counts as decimal digits: 5 stars and 3 fragments give a red of 0.53. A
  // second count of 10 or more runs into the first digit: 4 and 13 give 0.53 too. Green and alpha
  // keep their current values.
  color.R = float(stars.Stars) * 0.1f + float(stars.Fragments) * 0.01f;
  color.B = float(stars.BuffingStars) * 0.1f + float(stars.OwnedStars) * 0.01f;
  IMeshImageMaterial& mesh = _meshMaterials ? static_cast<IMeshImageMaterial&>(*_meshMaterials) : *_meshImage;
  mesh.SetColor(color);
}

}  // namespace Quib
