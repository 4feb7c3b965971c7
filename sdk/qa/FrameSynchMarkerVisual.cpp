/*
 * Shows the time of the run as a row of coloured squares. In each late frame the visual works out
 * the colours and stores them in the strip; when the mesh is modified, the strip cuts the
 * graphic's quad into one column per colour.
 */
#include "sdk/qa/FrameSynchMarkerVisual.h"

#include <cmath>

#include "engine/device/Device.h"
#include "sdk/qa/Metrics.h"

namespace Kestrix::Pandrel {

DESCRIBE(FrameSynchMarkerVisual, Engine::Component, _portraitRenderer, _landscapeRenderer);
DESCRIBE(FrameSynchMarkerStrip, Engine::MeshEffect);

void FrameSynchMarkerVisual::HandleSceneStart() {
  constexpr int32_t aboveAll = 32767;
  if (const auto canvas = Owner().Find<Engine::Canvas>()) canvas->SortingOrder = aboveAll;
  const Engine::DeviceFacts& device = Engine::Device();
  // Only a landscape screen on a mobile device or in the editor gets past this line; a square
  // screen counts as portrait.
  if (!(device.IsMobile || device.IsEditor) || device.ScreenWidth <= device.ScreenHeight) return;
  const auto rect = _portraitRenderer->Find<Engine::UiRect>();
  rect->SetSize(1, rect->Size().Y * 2);
}

void FrameSynchMarkerVisual::HandleLateFrame() {
  const double seconds = Engine::Time::Real() + double(PandrelRunMetricSet::CurrentRunTimeOffset());
  // 12.5 seconds give 1250. The cast to 32 bits makes the count start again at 0 after 2^32
  // hundredths.
  const auto stamp = uint32_t(int64_t(std::floor(seconds * 100)));
  auto& colors = _portraitRenderer->Require<FrameSynchMarkerStrip>().Colors;
  colors[0] = colors[2] = {0, 1, 0, 1};
  colors[1] = colors[3] = {1, 0, 0, 1};
  for (size_t bit = 0; bit < 32; ++bit) {
    // 1250 is 1024 + 128 + 64 + 32 + 2, so bits 1, 5, 6, 7 and 10 are white.
    const float light = float(stamp >> bit & 1);
    colors[4 + bit] = {light, light, light, 1};
  }
  _portraitRenderer->SetActive(true);
  _landscapeRenderer->SetActive(false);
}

void FrameSynchMarkerStrip::Modify(Engine::VertexList& mesh) {
  if (mesh.Quads.size() < 4) return;
  const std::vector<Engine::Vertex> whole(mesh.Quads.begin(), mesh.Quads.begin() + 4);
  const float left = whole[0].Position.X, right = whole[1].Position.X;
  mesh.Quads.clear();
  for (size_t i = 0; i < Colors.size(); ++i) {
    for (size_t corner = 0; corner < 4; ++corner) {
      const bool isLeft = corner == 0 || corner == 3;
      Engine::Vertex& vertex = mesh.Quads.emplace_back(whole[corner]);
      // Neighbours share an edge, so no gap appears: between 0 and 360, square 4 reaches from 40
      // to 50.
      vertex.Position.X = std::lerp(left, right, float(isLeft ? i : i + 1) / float(Colors.size()));
      vertex.Color = Colors[i];
    }
  }
}

}  // namespace Kestrix::Pandrel
