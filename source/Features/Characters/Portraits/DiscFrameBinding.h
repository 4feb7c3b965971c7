#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Image;
struct Sprite;
}  // namespace Engine

namespace Quib {

// The frame of a character's disc: its shape tells his evolution, its colour how rare he is. Nobody, or one of whom
// that isn't known, has the plain one.
class DiscFrameBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;  // Indexed2DValue: rarity, evolution

 private:
  // From the first evolution and from common on; the last ones serve for all higher. Without colours the image's own
  // tells something else, such as his side.
  std::vector<Engine::Ref<Engine::Sprite>> _shapes;
  std::vector<Engine::Color> _colors;
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(DiscFrameBinding)
};

}  // namespace Quib
