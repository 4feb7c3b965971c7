#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Image;
struct Label;
struct Material;
struct Renderer;
}  // namespace Engine

namespace Quib {

class EvoMaterialInfoDataSource;
class FontFX;
class IMeshImageMaterial;
class IndexedEvoMeshDataSource;
class MeshImage;
class SetMeshMaterials;

// How a character looks at its evolution and rank, out of authored tables. What a table lacks changes nothing.

// Picture, material and colour of an image, for an Indexed2DValue. A number counts from 0, in the first list.
class IndexedSetImageBinding : public Binding {
 public:
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(IndexedSetImageBinding)
};

ENUM(EIndexedSetMeshMaterialFlag, Mesh = 1, Material = 2, Texture = 4);
FLAGS(EIndexedSetMeshMaterialFlag)

// Mesh, material and texture of a mesh on the interface, for the same values.
class IndexedSetMeshMaterialBinding : public Binding {
 public:
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;
  Engine::Ref<IndexedEvoMeshDataSource> IndexedMeshSource;  // null: the mesh stays as it is
  bool IgnoreFirstElement = false;                          // the second one stands for it
  bool ForceFirstElementToZero = false;                     // always of the first list
  int32_t MeshId = 0;                                       // the entry of the meshes, whatever the value's list
  EIndexedSetMeshMaterialFlag Flags =
      EIndexedSetMeshMaterialFlag::Mesh | EIndexedSetMeshMaterialFlag::Material | EIndexedSetMeshMaterialFlag::Texture;

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<IMeshImageMaterial> _meshImageMaterial;
  DESCRIBED(IndexedSetMeshMaterialBinding)
};

// The colour of a text, out of the preset that belongs to the value.
class IndexedSetTextColorBinding : public Binding {
 public:
  int32_t ColorIndex = 0;
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Label> _text;
  DESCRIBED(IndexedSetTextColorBinding)
};

// The four colours of bevelled letters, out of such a preset: all of them or none.
class IndexedSetFontFxColorBinding : public Binding {
 public:
  int32_t BevelShadowIndex = 0, BevelHighlightIndex = 0, GradientStartIndex = 0, GradientEndIndex = 0;
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<FontFX> _fontFX;
  DESCRIBED(IndexedSetFontFxColorBinding)
};

// All materials of a mesh at once, by a number from 0. Another kind of value is an error.
class IndexBasedMeshMaterialsBinding : public Binding {
 public:
  struct Materials {
    std::vector<Engine::Ref<Engine::Material>> materials;
    RECORD(Materials)
  };

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Materials> _materials;
  Engine::Ref<Engine::Renderer> _renderer;
  DESCRIBED(IndexBasedMeshMaterialsBinding)
};

// Passes a character's stars (Battle::CharacterStarsData) to the shader of a portrait, as the red and blue of its
// colour.
class TazoStarIndexedMeshColorBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<SetMeshMaterials> _meshMaterials;
  Engine::Ref<MeshImage> _meshImage;  // where there is no other
  DESCRIBED(TazoStarIndexedMeshColorBinding)
};

}  // namespace Quib
