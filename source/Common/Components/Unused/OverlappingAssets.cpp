/*
 * Fades things that come into a trigger box and brings them back later. A contact leads from the
 * box to the candidate on the other object, whose SetTransparent or SetOpaque only chooses a
 * target opacity and switches its frames on. HandleFrame then does the fading and switches itself
 * off on arrival. HandleSceneStart has to come first, since it collects the renderers that the
 * other methods go through.
 */
#include "source/Common/Components/Unused/OverlappingAssets.h"

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(AssetOverlapperCandidate, Engine::Component, OpaqueAssetRenderers, TransparentAssetRenderers, FadeSpeed,
         OpaqueReplacementShader, _currentAlpha, SetTransparent, SetOpaque, ResetOriginalMaterials);
DESCRIBE(DetectOverlappingAssets, Engine::Component, StartDetection, StopDetection, SetOpaque);

// ---- What fades

void AssetOverlapperCandidate::Add(const Engine::Ref<Engine::Renderer>& renderer, const char* colorProperty,
                                   bool isOpaque) {
  // Only a renderer's first material takes part, so a renderer without one is left out.
  if (!renderer || renderer->SharedMaterials.empty() || !renderer->SharedMaterials[0]) return;
  const auto& material = renderer->SharedMaterials[0];
  const Engine::Color color =
      material->Has(colorProperty) ? material->Get<Engine::Color>(colorProperty) : Engine::Color{0, 0, 0, 0};
  _allRenderers.push_back({renderer, colorProperty, isOpaque, material, color});
}

void AssetOverlapperCandidate::HandleSceneStart() {
  for (const auto& renderer : OpaqueAssetRenderers) Add(renderer, "_Color", true);
  for (const auto& renderer : TransparentAssetRenderers) Add(renderer, "_BaseColor", false);
  SetEnabled(false);  // frames count only while it fades
}

void AssetOverlapperCandidate::FadeTo(float alpha) {
  _targetAlpha = alpha;
  SetEnabled(true);
}

void AssetOverlapperCandidate::SetTransparent() {
  for (const auto& one : _allRenderers) {
    if (one.IsOriginallyOpaque && one.TargetRenderer && OpaqueReplacementShader) {
      // ResetOriginalMaterials undoes this by putting the remembered material back.
      one.TargetRenderer->Materials()[0]->Shader = OpaqueReplacementShader;
    }
  }
  FadeTo(0);
}
void AssetOverlapperCandidate::SetOpaque() { FadeTo(1); }

void AssetOverlapperCandidate::HandleFrame() {
  // With FadeSpeed 1 a frame of 0.1 seconds moves the opacity by 0.1, so a full fade takes a
  // second. The test for equality below relies on the last step landing exactly on the target.
  _currentAlpha = Engine::MoveTowards(_currentAlpha, _targetAlpha, FadeSpeed * Engine::Time::Delta());
  SetAlpha(_currentAlpha);
  if (_currentAlpha != _targetAlpha) return;
  // Only at full opacity, so that opaque parts can still be seen through while they fade back in.
  if (_targetAlpha == 1) ResetOriginalMaterials();
  SetEnabled(false);
}

void AssetOverlapperCandidate::SetAlpha(float alpha) {
  for (auto& one : _allRenderers) {
    one.Color.A = alpha;
    if (!one.TargetRenderer) continue;
    const auto& material = one.TargetRenderer->Materials()[0];
    if (material->Has(one.ColorProperty)) material->Set(one.ColorProperty, one.Color);
  }
}

void AssetOverlapperCandidate::ResetOriginalMaterials() {
  for (const auto& one : _allRenderers) {
    if (one.TargetRenderer) one.TargetRenderer->SharedMaterials[0] = one.OriginalMaterial;
  }
}

// ---- Where nothing may stand

void DetectOverlappingAssets::StartDetection() {
  if (auto collider = Owner().Find<Engine::BoxCollider>()) collider->SetEnabled(true);
}

void DetectOverlappingAssets::HandleContact(Engine::Contact kind, Engine::BoxCollider& other) {
  auto candidate = other.Owner().Find<AssetOverlapperCandidate>();
  if (!candidate) return;
  if (kind == Engine::Contact::TriggerEnter) {
    candidate->SetTransparent();
    OverlappingAssets.push_back(candidate);
  } else if (kind == Engine::Contact::TriggerLeave) {
    candidate->SetOpaque();
  }
}

void DetectOverlappingAssets::SetOpaque() {
  // The list is emptied before the calls, so a second SetOpaque finds nothing to do.
  for (const auto& candidate : std::exchange(OverlappingAssets, {})) {
    if (candidate) candidate->SetOpaque();
  }
}

}  // namespace Quib
