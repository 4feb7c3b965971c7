#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutGroup;
}  // namespace Engine

namespace Quib {

// Settings of the layout on its object. A value of another kind than the one named is an error.

// A factor for the cell size that was authored.
class GridLayoutCellSizeMultiplierBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Vector2 _originalValue;  // taken at the first value
  DESCRIBED(GridLayoutCellSizeMultiplierBinding)
};

// Whether the grid has as many columns (1) or rows (2) as its count says, or as many as fit (0).
class GridLayoutGroupConstraintBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(GridLayoutGroupConstraintBinding)
};

class GridLayoutGroupConstraintCountBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(GridLayoutGroupConstraintCountBinding)
};

// Updates the layout at any new value.
class BindingBasedLayoutGroupUpdate : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::LayoutGroup> _layoutGroup;
  DESCRIBED(BindingBasedLayoutGroupUpdate)
};

}  // namespace Quib
