/*
 * Fades the tint of the table and the base colour of its shadow to one common colour, frame by
 * frame. A new LerpColor replaces a running fade, and disabling the component stops it where it
 * is.
 */
#include "source/Features/GiftGrab/Table/GiftGrabTableColorChanger.h"

#include "engine/render/Renderer.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(GiftGrabTableColorChanger, Engine::Component, _tableRenderer, _tableShadowRenderer);

using Morvent::EventProxy;

static constexpr const char *TINT_COLOR = "_TintColor", *BASE_COLOR = "_BaseColor";

static Engine::Ref<Engine::Material> MaterialOf(const Engine::Ref<Engine::Renderer>& renderer) {
  return renderer && !renderer->SharedMaterials.empty() ? renderer->SharedMaterials[0] : nullptr;
}

void GiftGrabTableColorChanger::HandleSceneStart() {
  _tableMaterial = MaterialOf(_tableRenderer);
  _shadowMaterial = MaterialOf(_tableShadowRenderer);
}

void GiftGrabTableColorChanger::HandleDisable() { EventProxy::StopCoroutine(std::exchange(_lerpRoutine, {})); }

void GiftGrabTableColorChanger::LerpColor(float duration, Engine::Color color) {
  // The next fade starts from the colour reached so far.
  EventProxy::StopCoroutine(_lerpRoutine);
  _lerpRoutine = EventProxy::StartCoroutine(Fade(duration, color));
}

Engine::Routine GiftGrabTableColorChanger::Fade(float duration, Engine::Color color) {
  if (duration <= 0 || !_tableMaterial || !_shadowMaterial) co_return;
  const auto table = _tableMaterial->Get<Engine::Color>(TINT_COLOR);
  const auto shadow = _shadowMaterial->Get<Engine::Color>(BASE_COLOR);
  // With a duration of 1 second and frames of 0.4, share goes 0.4, 0.8, 1.2. The last is cut to 1,
  // so the exact colour is set before the loop ends.
  for (float share = 0; share <= 1; co_await Engine::NextFrame()) {
    share += Engine::Time::Delta() / duration;
    _tableMaterial->Set(TINT_COLOR, Engine::Lerp(table, color, std::min(share, 1.0f)));
    _shadowMaterial->Set(BASE_COLOR, Engine::Lerp(shadow, color, std::min(share, 1.0f)));
  }
}

}  // namespace Quib
