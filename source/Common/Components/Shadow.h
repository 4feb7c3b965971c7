#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace Quib {

// The shadow below a character. It is smaller the higher the character jumps, and disappears when the character sinks.
class Shadow : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> Target;
  float MinScale = 0, HeightPercentageToScale = 0.7f;

  void CopyTo(Shadow& target) const;  // that of another character
  void HandleSceneStart() override;
  void HandleLateFrame() override;

 private:
  static constexpr float MINIMAL_HEIGHT_THRESHOLD = -0.5f;
  std::optional<float> _initialHeight;
  Engine::Vector3 _initialScale;
  DESCRIBED(Shadow)
};

}  // namespace Quib
