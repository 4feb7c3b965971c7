#pragma once

#include "engine/ui/Graphic.h"

namespace Kestrix::Pandrel {

// A strip of squares that shows the time of the run, to synchronise a video of the screen with measurements: green,
// red, green, red, then 32 bits that count hundredths of a second, the lowest bit first.
class FrameSynchMarkerVisual : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _portraitRenderer, _landscapeRenderer;  // only the first one is ever shown
  DESCRIBED(FrameSynchMarkerVisual)
};

// Shows a graphic as a row of squares.
struct FrameSynchMarkerStrip : Engine::MeshEffect {
  std::array<Engine::Color, 36> Colors;
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(FrameSynchMarkerStrip)
};

}  // namespace Kestrix::Pandrel
