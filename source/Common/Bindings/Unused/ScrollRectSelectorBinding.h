#pragma once

#include <string>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct ScrollView;
struct UiRect;
}  // namespace Engine

namespace Quib {

// Brings the child with the bound index into the middle of its scroll view, and tells it.
class ScrollRectSelectorBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Centre(const Engine::UiRect& child) const;

  Engine::Ref<Engine::UiRect> _contentPanel;
  std::string _notificationCommandBinding;  // an operation of the child's view model
  Engine::Ref<Engine::ScrollView> _scrollRect;
  DESCRIBED(ScrollRectSelectorBinding)
};

}  // namespace Quib
