#pragma once

#include <vector>

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"

namespace Quib {

// A thing of the scene that fades while it stands in the way. Opaque parts get a shader that can be seen through
// meanwhile.
class AssetOverlapperCandidate : public Engine::Component {
 public:
  float FadeSpeed = 1;  // of its opacity, a second
  Engine::Ref<Engine::Shader> OpaqueReplacementShader;

  void SetTransparent();
  void SetOpaque();
  void ResetOriginalMaterials();
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  struct AssetRenderer {
    Engine::Ref<Engine::Renderer> TargetRenderer;
    Engine::NameId ColorProperty;
    bool IsOriginallyOpaque;
    Engine::Ref<Engine::Material> OriginalMaterial;
    Engine::Color Color;
  };
  void Add(const Engine::Ref<Engine::Renderer>& renderer, const char* colorProperty, bool isOpaque);
  void FadeTo(float alpha);
  void SetAlpha(float alpha);

  std::vector<AssetRenderer> _allRenderers;
  std::vector<Engine::Ref<Engine::Renderer>> OpaqueAssetRenderers, TransparentAssetRenderers;
  float _currentAlpha = 0, _targetAlpha = 0;
  DESCRIBED(AssetOverlapperCandidate)
};

// The room that has to be free: whatever comes into its collider fades.
class DetectOverlappingAssets : public Engine::Component, public Engine::ContactHandler {
 public:
  static inline Engine::Ref<DetectOverlappingAssets> DetectOverlappingAssetsInst;
  std::vector<Engine::Ref<AssetOverlapperCandidate>> OverlappingAssets;  // since the last SetOpaque

  void StartDetection();
  void StopDetection() {}  // named by animations; what is faded stays so until SetOpaque
  void SetOpaque();
  void HandleSceneStart() override { DetectOverlappingAssetsInst = this; }
  void HandleContact(Engine::Contact kind, Engine::BoxCollider& other) override;
  DESCRIBED(DetectOverlappingAssets)
};

}  // namespace Quib
