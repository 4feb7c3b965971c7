#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// The sky behind a tower, in the tower's two colours. The higher the selected floor, the more is seen of the upper
// colour.
class EnduranceTowerSky : public Engine::MeshEffect {
 public:
  void Modify(Engine::VertexList& mesh) override;
  DESCRIBED(EnduranceTowerSky)
};

// An object in front of the sky. It sinks while the view moves up: the sea a long way, the clouds less.
class EnduranceTowerScenery : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleFrame() override;

 private:
  float _sinks = 0;  // how far it sinks between the lowest floor and the top
  std::optional<float> _restsAt;
  DESCRIBED(EnduranceTowerScenery)
};

}  // namespace Quib
