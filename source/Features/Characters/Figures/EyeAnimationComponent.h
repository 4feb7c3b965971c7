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
  void SetCustomAnimationData(const std::vector<ClipEyePair>& pairs);  // of a clip's several the first

  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void ChooseCurves();
  void Apply(float time);

  Engine::Ref<Engine::Animator> _animator;
  std::vector<Engine::Ref<Engine::Renderer>> _heads;
  std::vector<ClipEyePair> _clipEyePairs;
  std::array<float, 8> _values{};  // of the shader's parameters; one without a curve keeps its last
  ClipEyePair _current;            // stays while a clip plays that has none
  DESCRIBED(EyeAnimationComponent)
};

// The one of the intro, whose clips are always the same.
class IntroEyeAnimationComponent : public EyeAnimationComponent {
 public:
  std::vector<ClipEyePair> ClipEyePairs;

  void HandleSceneStart() override;
  DESCRIBED(IntroEyeAnimationComponent)
};

}  // namespace Quib
