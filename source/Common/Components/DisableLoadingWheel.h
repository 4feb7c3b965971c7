#pragma once

#include "engine/scene/Component.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

// Hides its loading wheel as soon as the graphic above it shows a picture.
class DisableLoadingWheel : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Graphic> _graphic;
  DESCRIBED(DisableLoadingWheel)
};

}  // namespace Quib
