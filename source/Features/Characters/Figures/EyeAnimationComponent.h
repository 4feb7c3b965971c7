#pragma once

#include <array>

#include "engine/animation/Animator.h"
#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Engine {
struct Renderer;
}

namespace Quib {

// Moves the eyes of a character's head with the clip that the animator beside it plays.
class EyeAnimationComponent : public Engine::Component {
 public:
  void SetCustomAnimationData(const std::vector<ClipEyePair>& pairs);  // only the first entry of each clip is used

  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void ChooseCurves();
  void Apply(float time);

  Engine::Ref<Engine::Animator> _animator;
  std::vector<Engine::Ref<Engine::Renderer>> _heads;
  std::vector<ClipEyePair> _clipEyePairs;
  std::array<float, 8> _values{};  // values of the shader's parameters; those without a curve keep their last value
  ClipEyePair _current;            // kept while a clip without eye data plays
  DESCRIBED(EyeAnimationComponent)
};

}  // namespace Quib
