#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutElement;
}  // namespace Engine

namespace Quib {

// A number of pixels. Other values change nothing.

// The size that the element on its object requests from its layout.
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
