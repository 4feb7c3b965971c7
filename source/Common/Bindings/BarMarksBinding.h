#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Draws only the lines between equal parts of an image, and none if there are too many parts to count.
class BarMarks : public Engine::MeshEffect {
 public:
  int32_t PartCount = 1;
  void Modify(Engine::VertexList& mesh) override;

 private:
  float _width = 4;
  int32_t _mostParts = 30;
  DESCRIBED(BarMarks)
};

// Divides a bar into equal parts. Their number is the value, or a fraction multiplied by 255.
class BarMarksBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(BarMarksBinding)
};

}  // namespace Quib
