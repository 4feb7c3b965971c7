#pragma once

#include "engine/ui/Graphic.h"

namespace Morvent {

// Bends a text around a circle; the top of the circle is the origin of the text's rectangle.
class CurveText : public Engine::MeshEffect {
 public:
  Engine::Ref<Engine::Label> TextComponent;  // empty: the label on its object
  float Radius = 100;
  float Offset = 0;  // degrees, counter-clockwise

  void Modify(Engine::VertexList& mesh) override { ModifyMesh(mesh); }
  void ModifyMesh(Engine::VertexList& mesh);
  static Engine::Vertex Copy(const Engine::Vertex& reference, Engine::Vector3 position);

 private:
  float FindStart(const std::vector<Engine::Vertex>& stream) const;
  DESCRIBED(CurveText)
};

}  // namespace Morvent
