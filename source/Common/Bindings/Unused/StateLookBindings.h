#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Animator;
struct Image;
struct Sprite;
}  // namespace Engine

namespace Quib {

// The button that spins a gacha wheel, switched on and off by the animator above it.
class SpinButtonBehaviorBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(SpinButtonBehaviorBinding)
};

// A row of stars of which the bound number shines.
class StarImageBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::Image>> images;
  Engine::Ref<Engine::Sprite> _activeSprite, _deactiveSprite;
  DESCRIBED(StarImageBinding)
};

// An image with one colour for true and one for false.
class ImageColorSwapper : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Image> _image;
  Engine::Color _activated, _deactivated;
  DESCRIBED(ImageColorSwapper)
};

}  // namespace Quib
