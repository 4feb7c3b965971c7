#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Image;
struct Sprite;
}  // namespace Engine

namespace Quib {

// The frame of a character's disc: its shape shows the evolution, its colour the rarity. An empty disc and characters
// with unknown values have the plain frame.
class DiscFrameBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;  // Indexed2DValue: rarity, evolution

 private:
  // The first entries are for the first evolution and for common; the last ones also apply to all higher values.
  // Without colours the image keeps its own, which may show the character's side, for example.
  std::vector<Engine::Ref<Engine::Sprite>> _shapes;
  std::vector<Engine::Color> _colors;
  Engine::Ref<Engine::Image> _image;
  DESCRIBED(DiscFrameBinding)
};

}  // namespace Quib
