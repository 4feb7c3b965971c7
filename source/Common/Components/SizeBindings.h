#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutElement;
}  // namespace Engine

namespace Quib {

// A number of pixels. Other values change nothing.

// What the element on its object asks its layout for.
class PreferredHeightBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LayoutElement> _layoutElement;  // none: that of the object
  DESCRIBED(PreferredHeightBinding)
};
class PreferredWidthBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LayoutElement> _layoutElement;  // none: that of the object
  DESCRIBED(PreferredWidthBinding)
};

class RectTransformHeightBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(RectTransformHeightBinding)
};

}  // namespace Quib
