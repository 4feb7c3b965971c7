#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// A text's colour, with an outline and a shadow that follow it, darker.
class OutlineBurn : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> TextReference;
  Engine::Ref<Engine::ShadowEffect> OutlineReference, ShadowReference;
  float Brightness = 0;  // of both

  void SetColor(const Engine::Color& color);
  void GetTextComponent() { TextReference = Owner().Find<Engine::Label>(); }
  DESCRIBED(OutlineBurn)
};

}  // namespace Quib
