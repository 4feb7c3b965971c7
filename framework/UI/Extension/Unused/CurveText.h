#pragma once

#include "engine/ui/Graphic.h"

namespace Morvent {

// Bends a text around a circle whose top is the origin of its rectangle.
class CurveText : public Engine::MeshEffect {
 public:
  Engine::Ref<Engine::Label> TextComponent;  // none: the one on its object
  float Radius = 100;
  float Offset = 0;  // degrees, against the clock

  void Modify(Engine::VertexList& mesh) override { ModifyMesh(mesh); }
  void ModifyMesh(Engine::VertexList& mesh);
  static Engine::Vertex Copy(const Engine::Vertex& reference, Engine::Vector3 position);

 private:
  float FindStart(const std::vector<Engine::Vertex>& stream) const;
  DESCRIBED(CurveText)
};

}  // namespace Morvent
