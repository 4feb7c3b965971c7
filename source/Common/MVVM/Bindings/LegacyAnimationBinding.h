#pragma once

#include "source/Common/MVVM/Binding.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

// Plays a clip without an animator: by its name, by its place among the player's clips, or the default one at true.
class LegacyAnimationBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::ClipPlayer> _animation;  // none: that of the object
  DESCRIBED(LegacyAnimationBinding)
};

}  // namespace Quib
