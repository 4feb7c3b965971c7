#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Keeps of an image only the lines that divide it into the given number of segments.
class HealthSegments : public Engine::MeshEffect {
 public:
  int32_t Count = 1;
  void Modify(Engine::VertexList& mesh) override;

 private:
  float _width = 2;
  DESCRIBED(HealthSegments)
};

// Divides a health bar into the defeats that a node can take. The bound value is their number divided by 255.
class HealthSegmentsBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(HealthSegmentsBinding)
};

}  // namespace Quib
