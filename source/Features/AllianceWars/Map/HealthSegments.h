#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Leaves of an image the lines that part it into so many segments.
class HealthSegments : public Engine::MeshEffect {
 public:
  int32_t Count = 1;
  void Modify(Engine::VertexList& mesh) override;

 private:
  float _width = 2;
  DESCRIBED(HealthSegments)
};

// Parts a health bar by the defeats that a node can take, told in 255ths: DividersChannel, TotalHealth.
class HealthSegmentsBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(HealthSegmentsBinding)
};

}  // namespace Quib
