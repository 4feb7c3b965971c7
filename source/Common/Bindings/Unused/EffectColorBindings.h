#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Image;
struct Label;
struct ShadowEffect;
}  // namespace Engine

namespace Quib {

// Sets one part of a graphic's colour.
class ColorChannelBinding : public Binding {
 public:
  NESTED_ENUM(EColorChannel, Red = 0, Green = 1, Blue = 2, None = 3)
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  EColorChannel _channel = EColorChannel::None;
  Engine::Ref<Engine::Graphic> _graphic;  // null: the one on its object
  DESCRIBED(ColorChannelBinding)
};

// The three colours of a background, in the material of an image.
class ImageColorSetBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Image> _image;
  std::string _topColorPropertyName = "_Color1", _centerColorPropertyName = "_Color2",
              _bottomColorPropertyName = "_Color3";
  DESCRIBED(ImageColorSetBinding)
};

// What surrounds the letters of a text.
class OutlineBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Label> _outline;  // null: the one on its object
  DESCRIBED(OutlineBinding)
};

class ShadowBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::ShadowEffect>> _shadowComponents;
  DESCRIBED(ShadowBinding)
};

}  // namespace Quib
