#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Image;
struct Material;
struct Renderer;
}  // namespace Engine

namespace Quib {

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
