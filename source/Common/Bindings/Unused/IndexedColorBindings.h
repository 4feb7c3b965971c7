#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Image;
struct Material;
struct MeshRenderer;
}  // namespace Engine

namespace Quib {

class EvoMaterialInfoDataSource;

// The colour of an image, out of the preset that belongs to the value.
class ImageColorBinding : public Binding {
 public:
  int32_t ColorIndex = 0;
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Image> _image;  // null: the one on its object
  DESCRIBED(ImageColorBinding)
};

// The glow of a mesh, out of such a preset.
class IndexedSetRendererEmissionColorBinding : public Binding {
 public:
  int32_t ColorIndex = 0;
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::MeshRenderer> _meshRenderer;
  DESCRIBED(IndexedSetRendererEmissionColorBinding)
};

// A colour in the material of what its object shows: of a renderer in a private copy, of a graphic in the shared one.
class MaterialColorGenericBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::string _shaderParameter = "_TintColor";
  Engine::NameId _shaderId;
  Engine::Ref<Engine::Material> _material;
  DESCRIBED(MaterialColorGenericBinding)
};

// A colour in a material, out of a preset.
class MaterialColorBinding : public MaterialColorGenericBinding {
 public:
  int32_t ColorIndex = 0;
  Engine::Ref<EvoMaterialInfoDataSource> IndexedSource;

  void SetValue(const Engine::Any& value) override;
  DESCRIBED(MaterialColorBinding)
};

}  // namespace Quib
