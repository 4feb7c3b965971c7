#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Engine {
struct Animator;
struct Image;
}  // namespace Engine

namespace Quib {

// Shows a Sprite; a value of another type hides the picture.
class SpriteBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(SpriteBinding)
};

// Fires its trigger whenever the value becomes true.
class AnimationBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::string triggerName = "Play";
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(AnimationBinding)
};

}  // namespace Quib
