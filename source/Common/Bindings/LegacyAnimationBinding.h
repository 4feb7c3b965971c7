#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

// Plays a clip without an animator: by its name or index, or the default clip if the value is true.
class LegacyAnimationBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  void Play(bool isWanted);
  void PlayByName(const std::string& name);
  void PlayByIndex(int32_t index);

 private:
  Engine::Ref<Engine::ClipPlayer> Player();

  Engine::Ref<Engine::ClipPlayer> _animation;  // null: the one on its object
  DESCRIBED(LegacyAnimationBinding)
};

}  // namespace Quib
