#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Engine {

// One bit per layer; written in files as names: ["Default", "UI"].
struct LayerMask {
  int32_t Bits = -1;
  LayerMask() = default;
  LayerMask(int32_t bits) : Bits(bits) {}  // as returned by Scenes::LayerMask
  bool Has(int32_t layer) const;           // an unknown layer is included only if all are
  bool operator==(const LayerMask&) const = default;
};
bool ReadData(const Any& data, LayerMask& target);
Any WriteData(const LayerMask& value);

// Each enabled camera draws the objects on its layers. Cameras with a greater depth draw on top; those with the same
// depth form one picture.
struct Camera : Component {
  float FieldOfView = 60;         // vertical degrees
  float Near = 0.3f, Far = 1000;  // without effect: see NearestSeen
  float Depth = 0;
  Engine::LayerMask LayerMask;
  bool IsMirrored = false;                  // flips the picture horizontally
  std::string ClearMode = "Sky";            // only "Interface" has an effect: see DrawOrder.h
  float Aspect() const;                     // aspect ratio of the screen
  float HalfHeight() const;                 // of the visible area at distance 1
  Vector3 ToViewport(Vector3 world) const;  // 0..1, z: distance
  Vector2 ToScreen(Vector3 world) const;    // pixels from the lower left
  Ray RayThrough(Vector2 pixels) const;
  static Ref<Camera> Main();  // first active one tagged "Main"
  void HandleEnable() override;
  void HandleDisable() override;
  DESCRIBED(Camera)
};

}  // namespace Engine
