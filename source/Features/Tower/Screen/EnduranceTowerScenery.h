#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// The sky behind a tower, in the tower's two colours: the higher the player looks, the more of the upper one is seen.
class EnduranceTowerSky : public Engine::MeshEffect {
 public:
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(EnduranceTowerSky)
};

// What stands before it sinks while the player looks up: the sea far, the clouds less.
class EnduranceTowerScenery : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleFrame() override;

 private:
  float _sinks = 0;  // from the lowest floor to the top
  std::optional<float> _restsAt;
  DESCRIBED(EnduranceTowerScenery)
};

}  // namespace Quib
