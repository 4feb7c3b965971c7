#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Engine {

struct Camera;

struct Mesh : DataAsset {
  int32_t VertexCount = 0;
  DESCRIBED(Mesh)
};

// Base of mesh, skinned, sprite, line and trail.
struct Renderer : Component {
  std::vector<Ref<Material>> SharedMaterials;
  std::vector<Ref<Material>>& Materials();  // as private copies, which then are the shared ones too
  Properties Overrides;
  int32_t SortingOrder = 0;
  Ref<Engine::Mesh> Mesh;
  std::vector<Vector3> Points;  // of a line
  Color StartColor, EndColor;
  bool IsVisible() const;  // active and enabled, whether or not a camera sees it

 private:
  std::vector<Ref<Material>> _ownMaterials;
  DESCRIBED(Renderer)
};
struct MeshRenderer : Renderer {
  DESCRIBED(MeshRenderer)
};
struct SkinnedRenderer : Renderer {
  DESCRIBED(SkinnedRenderer)
};
struct SpriteRenderer : Renderer {
  Ref<Engine::Sprite> Sprite;
  Engine::Color Color;
  DESCRIBED(SpriteRenderer)
};
struct LineRenderer : Renderer {
  float Width = 0.06f;
  DESCRIBED(LineRenderer)
};
struct TrailRenderer : Renderer {
  DESCRIBED(TrailRenderer)
};

// A flat figure, made of the pictures below it: always seen from the front and drawn as one, the later ones above the
// earlier. The pictures look to the right; where the figure is turned to the left, it is mirrored. Below a canvas it is
// part of the interface, and one of its units is a pixel.
struct Figure : Component {
  DESCRIBED(Figure)
};

struct ParticleSystem : Component {
  float Duration = 1, StartLifetime = 1, StartLifetimeMultiplier = 1;
  Color StartColor;
  float Age = 0;                // seconds that code has moved it on, beside the frames
  void Advance(float seconds);  // and those below it
  DESCRIBED(ParticleSystem)
};

ENUM(RenderStep, BeforeCull, BeforeRender, AfterRender, Image);
struct RenderHandler {  // only a renderer or a test calls it
  virtual ~RenderHandler() = default;
  virtual void HandleRender(RenderStep step, Camera& camera) = 0;
};

}  // namespace Engine
