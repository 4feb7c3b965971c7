#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Keeps of an image only the lines between so many equal parts, and none if these are too many to count.
class BarMarks : public Engine::MeshEffect {
 public:
  int32_t PartCount = 1;
  void Modify(Engine::VertexList& mesh) override;

 private:
  float _width = 4;
  int32_t _mostParts = 30;
  DESCRIBED(BarMarks)
};

// Divides a bar into equal parts: as many as a whole number says, or as a fraction has 255ths.
class BarMarksBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(BarMarksBinding)
};

}  // namespace Quib
