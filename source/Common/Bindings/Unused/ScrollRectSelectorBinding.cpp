/*
 * Takes an index, moves the content panel so that this child is centred, then calls the named
 * operation on the child's view model. An index out of range, or a child without a rect, leaves
 * the panel as it is and calls nothing.
 */
#include "source/Common/Bindings/Unused/ScrollRectSelectorBinding.h"

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/MethodInfoData.h"

namespace Quib {

DESCRIBE(ScrollRectSelectorBinding, Binding, _contentPanel, _notificationCommandBinding);

void ScrollRectSelectorBinding::HandleCreation() { _scrollRect = Owner().Find<Engine::ScrollView>(); }

void ScrollRectSelectorBinding::SetValue(const Engine::Any& value) {
  const auto* index = value.As<int32_t>();
  if (!index || !_contentPanel || !_scrollRect) return;
  const auto children = _contentPanel->Owner().Children();
  if (*index < 0 || size_t(*index) >= children.size()) return;
  const Engine::SceneObject& child = *children[size_t(*index)];
  auto rect = child.Find<Engine::UiRect>();
  if (!rect) return;
  Centre(*rect);
  auto method = MethodInfoData::FindMethodInViewModel(child.Find<ViewModel>(), _notificationCommandBinding);
  if (method) method->Invoke();
}

void ScrollRectSelectorBinding::Centre(const Engine::UiRect& child) const {
  // The positions read below depend on the layout, so it must be up to date first.
  Engine::LayoutNow();
  const Engine::SceneObject& view = _scrollRect->Owner();
  const Engine::Vector3 way = view.ToLocal(_contentPanel->Owner().Position()) - view.ToLocal(child.Owner().Position());
  const Engine::Vector2 size = _scrollRect->GetRect().Size();
  // In a horizontal view 400 wide, with the panel at 0 and the child at 300, way.X is -300 and the
  // panel goes to -100.
  _contentPanel->AnchoredPosition = {way.X + (_scrollRect->IsHorizontal ? size.X / 2 : 0),
                                     way.Y - (_scrollRect->IsVertical ? size.Y / 2 : 0)};
}

}  // namespace Quib
