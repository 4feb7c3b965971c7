#pragma once

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Engine {

struct Renderer : Component {  // base of mesh, skinned, sprite, line and trail
  std::vector<Ref<Material>> SharedMaterials;
  std::vector<Ref<Material>>& Materials();  // first read: private copies, which then are the shared ones too
  Properties Overrides;
  int32_t SortingOrder = 0;
  Ref<struct Mesh> Mesh;
  std::vector<Vector3> Points;  // of a line
  Color StartColor, EndColor;
  bool IsVisible() const;  // without a renderer: active and enabled
};
struct Mesh : DataAsset {
  int32_t VertexCount = 0;
};
struct ParticleSystem : Component {
  float Duration = 1, StartLifetime = 1, StartLifetimeMultiplier = 1;
  Color StartColor;
};
ENUM(RenderStep, BeforeCull, BeforeRender, AfterRender, Image);
struct RenderHandler {
  virtual ~RenderHandler() = default;
  virtual void HandleRender(RenderStep step, struct Camera& camera) = 0;
};  // only a renderer or a test calls it

}  // namespace Engine
