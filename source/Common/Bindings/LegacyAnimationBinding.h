#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

// Plays a clip without an animator: by its name, by its place among the player's clips, or the default one at true.
class LegacyAnimationBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  void Play(bool isWanted);
  void PlayByName(const std::string& name);
  void PlayByIndex(int32_t index);

 private:
  Engine::Ref<Engine::ClipPlayer> Player();

  Engine::Ref<Engine::ClipPlayer> _animation;  // none: that of the object
  DESCRIBED(LegacyAnimationBinding)
};

}  // namespace Quib
