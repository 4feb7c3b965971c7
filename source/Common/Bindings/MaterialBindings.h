#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Image;
struct Material;
struct Renderer;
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

// One of several materials for an image. An index without one changes nothing.
class IndexBasedImageMaterialBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::Material>> _sources;
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(IndexBasedImageMaterialBinding)
};

// One of several materials for a mesh; an empty place takes its material away.
class IndexBasedMeshMaterialBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::Material>> _materials;
  Engine::Ref<Engine::Renderer> _renderer;
  DESCRIBED(IndexBasedMeshMaterialBinding)
};

}  // namespace Quib
