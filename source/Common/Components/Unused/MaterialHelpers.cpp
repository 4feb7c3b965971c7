/*
 * Small components that set values of materials and pictures, some once at the start, others each
 * frame or when a camera renders. Values for a whole renderer go through `SetOnAll`, which writes
 * to each of its materials. The group's alpha is written only when it changes, to meshes collected
 * on enabling. The long shadow touches no material: it adds copies of the vertices.
 */
#include "source/Common/Components/Unused/MaterialHelpers.h"

#include "engine/core/Random.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(AnimateImageMaterial, Engine::Component, Target, SliceAmount);
DESCRIBE(CopyTargetMeshAlpha, Engine::Component, TargetToCopy, CopyThisProperty, SetThisProperty);
DESCRIBE(OnRenderSetAlphaParameter, Engine::Component, TargetCamera, rend);
DESCRIBE(CanvasGroupAlphaComponent, Engine::Component);
DESCRIBE(MeshRendererAlphaComponent, CanvasGroupAlphaComponent);
DESCRIBE(UISetAlphaSplit, Engine::Component);
DESCRIBE(RandomOffset, Engine::Component, timeInterval);
DESCRIBE(SmokeNodeRandomizer, Engine::Component, _maxRange);
DESCRIBE(SetGlobalFloatValueWhileEnabled, Engine::Component, ValueEnabled, ValueDisabled, FloatName);
DESCRIBE(UICharacterOffset, Engine::Component, offset);
DESCRIBE(ForceSpriteAtlas, Engine::Component, Atlas, Images);
DESCRIBE(LongShadow, Engine::ShadowEffect, Iterations);

static void SetOnAll(Engine::Renderer& renderer, Engine::NameId property, const Engine::Any& value) {
  for (const auto& material : renderer.Materials()) {
    if (material) material->Set(property, value);
  }
}

// ---- One value

void AnimateImageMaterial::HandleSceneStart() {
  // The material is fetched once, so one that the image gets later isn't followed.
  if (Target) UIMaterial = Target->OwnMaterial();
}
void AnimateImageMaterial::HandleFrame() {
  if (Target && UIMaterial) UIMaterial->Set("_Slice", SliceAmount);
}

void CopyTargetMeshAlpha::HandleSceneStart() {
  if (TargetToCopy) return;
  QuibDebug::LogWarningFormat("No target set, TargetToCopy = null. The alpha transition on this object{0} won't work",
                              Owner().Name);
}
void CopyTargetMeshAlpha::HandleFrame() {
  auto own = Owner().Find<Engine::MeshRenderer>();
  // Only the first material of the source is read, but its value goes to all materials of the own
  // renderer. The test runs each frame, so a target set later still works.
  if (!own || !TargetToCopy || TargetToCopy->SharedMaterials.empty() || !TargetToCopy->SharedMaterials[0]) return;
  SetOnAll(*own, SetThisProperty, TargetToCopy->SharedMaterials[0]->Get<float>(CopyThisProperty));
}

void OnRenderSetAlphaParameter::HandleRender(Engine::RenderStep step, Engine::Camera& camera) {
  if (step == Engine::RenderStep::BeforeRender && rend && TargetCamera.Get() == &camera) {
    SetOnAll(*rend, "_AlphaValue", 10.0f);
  }
}

void UISetAlphaSplit::HandleSceneStart() {
  auto image = Owner().Find<Engine::Image>();
  // Set once: a sprite that is exchanged later doesn't bring its alpha texture along.
  if (image && image->Sprite) image->OwnMaterial()->Set("_AlphaTex", image->Sprite->AlphaTexture);
}

// ---- As transparent as a group

std::vector<Engine::MeshRenderer*> CanvasGroupAlphaComponent::FindMeshes() const {
  return Owner().FindAllBelow<Engine::MeshRenderer>(true);
}

void CanvasGroupAlphaComponent::HandleEnable() {
  _canvasGroup = FindGroup();
  const auto meshes = FindMeshes();
  // Meshes that are added below later join at the next enabling.
  _renderers.assign(meshes.begin(), meshes.end());
  // A group's alpha isn't negative, so the call below writes at once, even if the alpha is the
  // same as before.
  _lastAlpha = -1;
  HandleFrame();
}

void CanvasGroupAlphaComponent::HandleFrame() {
  if (!_canvasGroup || _canvasGroup->Alpha == _lastAlpha) return;
  _lastAlpha = _canvasGroup->Alpha;
  for (const auto& renderer : _renderers) {
    if (renderer) SetOnAll(*renderer, "_Alpha", _lastAlpha);
  }
}

// ---- By chance

void RandomOffset::HandleSceneStart() {
  CallLater(0, Engine::Bind<&RandomOffset::RandomizeOffset1>(this), timeInterval);
  // The second texture starts half an interval after the first, so with an interval of 2 it first
  // changes after 1 second.
  CallLater(timeInterval / 2, Engine::Bind<&RandomOffset::RandomizeOffset2>(this), timeInterval);
}
void RandomOffset::Randomize(Engine::NameId texture) {
  const float x = Engine::Random::Range(0.0f, 1.0f), y = Engine::Random::Range(0.0f, 1.0f);
  auto renderer = Owner().Find<Engine::Renderer>();
  if (!renderer) return;
  for (const auto& material : renderer->Materials()) {
    if (!material) continue;
    // A material without this property starts from a repeat of 1 in both directions.
    const auto now = material->Has(texture) ? material->Get<Engine::Vector4>(texture) : Engine::Vector4{1, 1, 0, 0};
    material->Set(texture, Engine::Vector4{now.X, now.Y, x, y});  // how often it repeats stays
  }
}

void SmokeNodeRandomizer::HandleSceneStart() {
  const float place = Engine::Random::Range(0.0f, _maxRange);
  // The value goes to this renderer's overrides, so its materials keep theirs.
  if (auto renderer = Owner().Find<Engine::Renderer>()) renderer->Overrides.Set("_NodeOffset", place);
}

// ---- Pictures of the interface

void ForceSpriteAtlas::HandleCreation() {
  if (!Atlas) return;
  for (const auto& image : Images) {
    if (!image || !image->Sprite) continue;
    // Sprites are matched by name, and an image without a match keeps the one it has.
    if (auto sprite = Atlas->Find(image->Sprite->Name)) image->Sprite = sprite;
  }
}

void LongShadow::Modify(Engine::VertexList& mesh) {
  if (!IsActiveAndEnabled() || Iterations < 1) return;
  const std::vector<Engine::Vertex> letters = std::move(mesh.Quads);
  mesh.Quads.clear();
  mesh.Quads.reserve(letters.size() * size_t(Iterations + 1));
  for (int32_t step = Iterations; step > 0; --step) {  // the farthest lies lowest
    // With 4 iterations and a distance of 8, the copies lie at 8, 6, 4 and 2.
    const Engine::Vector2 way = Distance * (float(step) / float(Iterations));
    for (Engine::Vertex vertex : letters) {
      vertex.Position += {way.X, way.Y, 0};
      vertex.Color = Color;
      mesh.Quads.push_back(vertex);
    }
  }
  // The letters themselves come last, so they cover the copies and keep their own colours.
  mesh.Quads.insert(mesh.Quads.end(), letters.begin(), letters.end());
}

}  // namespace Quib
