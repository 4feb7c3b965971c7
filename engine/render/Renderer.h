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

// Base class of the renderers below.
struct Renderer : Component {
  std::vector<Ref<Material>> SharedMaterials;
  std::vector<Ref<Material>>& Materials();  // replaces the shared materials by private copies and returns them
  Properties Overrides;
  int32_t SortingOrder = 0;
  Ref<Engine::Mesh> Mesh;
  std::vector<Vector3> Points;  // used by a LineRenderer
  Color StartColor, EndColor;
  bool IsVisible() const;  // active and enabled, even if no camera sees it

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

// A flat figure made of the pictures below it. It always faces the camera and is drawn as a unit, later pictures on
// top. The pictures look to the right; a figure turned to the left is mirrored. Below a canvas it belongs to the
// interface and uses the canvas's units.
struct Figure : Component {
  DESCRIBED(Figure)
};

struct ParticleSystem : Component {
  float Duration = 1, StartLifetime = 1, StartLifetimeMultiplier = 1;
  Color StartColor;
  float Age = 0;                // seconds skipped by Advance, without the time of the frames
  void Advance(float seconds);  // also advances the particle systems below
  DESCRIBED(ParticleSystem)
};

ENUM(RenderStep, BeforeCull, BeforeRender, AfterRender, Image);
struct RenderHandler {  // called only by tests
  virtual ~RenderHandler() = default;
  virtual void HandleRender(RenderStep step, Camera& camera) = 0;
};

}  // namespace Engine
