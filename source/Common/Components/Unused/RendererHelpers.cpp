/*
 * Four independent components that change how things are drawn while the scene runs. One lays an
 * extra material over a character's parts and colours it, one turns movement into a decaying wave
 * for a liquid's shader, one passes animated values to a material just before canvases draw, and
 * one empties a trail on enabling.
 */
#include "source/Common/Components/Unused/RendererHelpers.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(AnimateCharacterMaterial, Engine::Component, CharacterHolder, TargetMaterial, ColorString, AnimatedColor,
         ApplyMaterial, DisableMaterial);
DESCRIBE(LiquidWobble, Engine::Component, maxWobble, wobblespeed, recovery);
DESCRIBE(TVScreenUIHelper, Engine::Component, _referenceMaterial, blendValue, glitchStrength);
DESCRIBE(ClearTrailRenderer, Engine::Component, _trailRenderer);

// ---- Over a character

void AnimateCharacterMaterial::SetMaterial(bool active) {
  if (!CharacterHolder || !TargetMaterial) return;
  // All parts share this one copy, so a single Set in HandleFrame colours them all and
  // TargetMaterial keeps its own colour.
  _animatedMaterial = Engine::CopyAsset(TargetMaterial);
  for (auto* part : CharacterHolder->Children()) {
    auto renderer = part->Find<Engine::Renderer>();
    if (!renderer) continue;
    auto& materials = renderer->SharedMaterials;
    if (active) {
      materials.push_back(_animatedMaterial);
    } else if (!materials.empty()) {
      // Takes off whatever material is last, so this must follow an ApplyMaterial, with nothing
      // added to the parts in between.
      materials.pop_back();
    }
  }
  SetEnabled(active);
}

void AnimateCharacterMaterial::HandleFrame() {
  if (_animatedMaterial) _animatedMaterial->Set(ColorString, AnimatedColor);
}

// ---- A liquid

void LiquidWobble::HandleSceneStart() {
  _lastPos = Owner().Position();
  _lastRot = Owner().Angles();
}

void LiquidWobble::HandleFrame() {
  const float delta = Engine::Time::Delta();
  auto renderer = Owner().Find<Engine::Renderer>();
  // The time of the frame divides the movement below, so it must not be zero.
  if (delta <= 0 || !renderer || renderer->SharedMaterials.empty()) return;
  _time += delta;
  // The wobble dies away by a share of itself: with recovery 1, a frame of 0.02 seconds takes off
  // 2 percent.
  _wobbleAmountToAddX = Engine::Lerp(_wobbleAmountToAddX, 0.0f, delta * recovery);
  _wobbleAmountToAddZ = Engine::Lerp(_wobbleAmountToAddZ, 0.0f, delta * recovery);
  const float wave = std::sin(2 * std::numbers::pi_v<float> * wobblespeed * _time);
  const auto& material = renderer->Materials()[0];
  material->Set("_WobbleX", _wobbleAmountToAddX * wave);
  material->Set("_WobbleZ", _wobbleAmountToAddZ * wave);

  const Engine::Vector3 place = Owner().Position(), angles = Owner().Angles();
  // The velocity is old place minus new, so it points against the movement, as a liquid lags
  // behind its glass. The turn is per frame, not per second.
  const Engine::Vector3 velocity = (_lastPos - place) / delta, turned = angles - _lastRot;
  const auto push = [this](float way, float turn) {
    // With maxWobble 0.03, a way of 0.5 and a turn of 1 give 0.7 * 0.03 = 0.021, while a way of 2
    // would give 0.06 and is held at 0.03. The limit is on each frame's push, not on the sum.
    return std::clamp((way + turn * 0.2f) * maxWobble, -maxWobble, maxWobble);
  };
  // Tipping about Z sloshes along X, and about X along Z. The material was set above, so a push
  // shows from the next frame on.
  _wobbleAmountToAddX += push(velocity.X, turned.Z);
  _wobbleAmountToAddZ += push(velocity.Z, turned.X);
  _lastPos = place;
  _lastRot = angles;
}

// ---- A screen

void TVScreenUIHelper::HandleEnable() { Engine::Canvas::WillDraw().Add(Engine::Bind<&TVScreenUIHelper::Show>(this)); }
void TVScreenUIHelper::HandleDisable() {
  Engine::Canvas::WillDraw().Remove(Engine::Bind<&TVScreenUIHelper::Show>(this));
}
void TVScreenUIHelper::Show() {
  if (!_referenceMaterial) return;
  _referenceMaterial->Set("_BlendMainTex", blendValue);
  _referenceMaterial->Set("_GlithStrength", glitchStrength);  // the shader spells it so
}

// ---- A trail

void ClearTrailRenderer::HandleEnable() {
  if (!_trailRenderer) _trailRenderer = Owner().Find<Engine::TrailRenderer>();
  // Points from before would otherwise still belong to the trail when the object comes back.
  if (_trailRenderer) _trailRenderer->Points.clear();
}

}  // namespace Quib
