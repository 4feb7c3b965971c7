#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Data for the shaders of the interface, in the corners of a graphic.

// Two colours in one: their thousandths before the point are the highlight, those behind it the shadow.
class ColorAsUV2 : public Engine::MeshEffect {
 public:
  Engine::Color Highlight, Shadow;
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(ColorAsUV2)
};

class SaturationAsUV2 : public Engine::MeshEffect {
 public:
  float Saturation = 0;
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(SaturationAsUV2)
};

// Four numbers, or a colour, in one of the corners' channels.
class CoordinatesAsOpenValues : public Engine::MeshEffect {
 public:
  NESTED_ENUM(Channel, uv1 = 0, uv2 = 1, normal = 2, tangent = 3)
  Channel Coordinates = Channel::uv1;
  std::string ValueType;  // "Float" or "Color"; any other: as before
  Engine::Color Color{0, 0, 0, 0};
  float X = 0, Y = 0, Z = 0, W = 0;
  void Modify(Engine::VertexList& mesh) override;

 private:
  Engine::Vector4 _final;
  DESCRIBED(CoordinatesAsOpenValues)
};

}  // namespace Quib
