#pragma once

#include "engine/scene/Component.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

// Hides its loading wheel as soon as the graphic above it shows a picture, or after a long wait. The picture may still
// arrive then.
class DisableLoadingWheel : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Graphic> _graphic;
  double _start = 0;  // real seconds
  DESCRIBED(DisableLoadingWheel)
};

}  // namespace Quib
