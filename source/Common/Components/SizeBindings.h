#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutElement;
}  // namespace Engine

namespace Quib {

// A number of pixels. Other values change nothing.

// The preferred height or width of a layout element.
class PreferredHeightBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LayoutElement> _layoutElement;  // null: the one on its object
  DESCRIBED(PreferredHeightBinding)
};
class PreferredWidthBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LayoutElement> _layoutElement;  // null: the one on its object
  DESCRIBED(PreferredWidthBinding)
};

class RectTransformHeightBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(RectTransformHeightBinding)
};

}  // namespace Quib
