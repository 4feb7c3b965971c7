#pragma once

#include "engine/animation/Clip.h"
#include "engine/ui/UiRect.h"

namespace Quib {

// A mark that briefly appears where the player has touched the screen.
class InputTapData : public Engine::UiComponent {
 public:
  void HandleCreation() override { _initialLocalScale = Owner().LocalScale(); }
  // Plays the mark's clip. Its duration is multiplied by `holdTime`, whatever the game's speed. 0 doesn't change the
  // clip's speed.
  void StartState(float holdTime);
  void ResetState(bool forceReset);

 private:
  void PutBelow(Engine::SceneObject& parent, Engine::Vector3 place);

  Engine::Ref<Engine::ClipPlayer> _animation;
  Engine::Vector3 _initialLocalScale;
  DESCRIBED(InputTapData)
};

// Shows the mark at each touch. There is only one in the game; any later one removes itself.
class InputTapController : public Engine::Component {
 public:
  static Engine::Ref<InputTapController> Instance() { return _instance; }
  Engine::Ref<InputTapData> HoldInput() const { return _holdInput; }
  Engine::Ref<Engine::Canvas> Canvas() const { return _canvas; }

  void SetClickInputState();
  void HandleCreation() override;
  void HandleFrame() override { SetClickInputState(); }

 private:
  static inline Engine::Ref<InputTapController> _instance;
  Engine::Ref<InputTapData> _clickInput, _holdInput;
  Engine::Ref<Engine::Canvas> _canvas;
  DESCRIBED(InputTapController)
};

}  // namespace Quib
