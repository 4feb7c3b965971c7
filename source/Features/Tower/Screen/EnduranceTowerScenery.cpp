#include "source/Features/Tower/Screen/EnduranceTowerScenery.h"

#include "source/Features/Tower/Screen/EnduranceTowerBackgroundViewModel.h"

namespace Quib {

DESCRIBE(EnduranceTowerSky, Engine::MeshEffect);
DESCRIBE(EnduranceTowerScenery, Engine::Component, _sinks);

using Background = EnduranceTowerBackgroundViewModel;
static float Height() { return Engine::Properties::Global().Get<float>(Background::HEIGHT); }

void EnduranceTowerSky::Modify(Engine::VertexList& mesh) {
  const auto& seen = Engine::Properties::Global();
  const auto top = seen.Get<Engine::Color>(Background::TOP_COLOR);
  const auto bottom = seen.Get<Engine::Color>(Background::BOTTOM_COLOR);
  static constexpr float window = 0.6f;  // the part of the sky that is visible at once
  const float low = Height() * (1 - window);
  for (size_t i = 0; i < mesh.Quads.size(); ++i) {
    const bool isUpper = i % 4 < 2;
    mesh.Quads[i].Color = mesh.Quads[i].Color * Engine::Lerp(bottom, top, isUpper ? low + window : low);
  }
}

void EnduranceTowerScenery::HandleEnable() { HandleFrame(); }

void EnduranceTowerScenery::HandleFrame() {
  float& position = Owner().Require<Engine::UiRect>().AnchoredPosition.Y;
  if (!_restsAt) _restsAt = position;
  position = *_restsAt - _sinks * Height();
}

}  // namespace Quib
