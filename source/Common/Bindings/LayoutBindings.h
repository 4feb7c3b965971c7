#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutElement;
struct LineGroup;
}  // namespace Engine

namespace Quib {

// Settings of the layout on its object. A value of another kind than the one named is an error.

class HorizontalLayoutGroupSpacingBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LineGroup> _layoutGroup;  // null: the one on its object
  DESCRIBED(HorizontalLayoutGroupSpacingBinding)
};

class LayoutGroupPaddingBinding : public Binding {  // an Engine::Padding
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LineGroup> _layoutGroup;  // null: the one on its object
  DESCRIBED(LayoutGroupPaddingBinding)
};

// One of the sizes that an element requests: a number, or a text with a number.
class LayoutElementResizerBinding : public Binding {
 public:
  NESTED_ENUM(ELayoutAttribute, PreferredWidth = 0, PreferredHeight = 1, FlexibleWidth = 2, FlexibleHeight = 3,
              MinWidth = 4, MinHeight = 5)
  void SetValue(const Engine::Any& value) override;

 private:
  ELayoutAttribute _inputType = ELayoutAttribute::PreferredWidth;
  Engine::Ref<Engine::LayoutElement> _layoutElement;  // null: the one on its object
  DESCRIBED(LayoutElementResizerBinding)
};

}  // namespace Quib
