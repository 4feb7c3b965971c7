/*
 * Turns a list into an endless wheel by moving items from one end of the row to the other while
 * shifting the scroll place back by as much. SetValue orders the items around the first one and
 * computes the slot size and the centre, on which all later steps rely. Scroll changes then keep
 * the place within half a slot of the centre and report the new middle index. Each frame a spring
 * pulls a slowly moving wheel towards the centre.
 */
#include "source/Common/Bindings/Unused/CyclingCollectionBinding.h"

#include <cmath>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(CyclingCollectionBinding, CollectionBinding, IndexSelectionMethod, SpringStiffness, SpringMass, SpringDamping);

void CyclingCollectionBinding::HandleCreation() {
  _scrollRect = Owner().FindAbove<Engine::ScrollView>();
  if (_scrollRect) _scrollRect->Changed.Add(Engine::Bind<&CyclingCollectionBinding::OnScrollRectValueChanged>(this));
  _indexSelectionMethod = MethodInfoData::FindMethodAbove<int32_t>(Owner(), IndexSelectionMethod);
  CollectionBinding::HandleCreation();
}

void CyclingCollectionBinding::InvokeIndexSelectionMethod() {
  if (_indexSelectionMethod) _indexSelectionMethod->Invoke(_selectedIndex);
}

// ---- Order

void CyclingCollectionBinding::SetValue(const Engine::Any& value) {
  CollectionBinding::SetValue(value);
  _items = ItemsInUse();
  _selectedIndex = 0;
  const auto count = int32_t(_items.size());
  _normalizedObjectSize = count > 1 ? 1.0f / float(count - 1) : 0;
  // An even row has no slot at 0.5. Four items stand as 3, 0, 1, 2 with a slot size of 1/3, so
  // item 0 is centred at 0.5 + 1/6 = 0.667.
  _scrollRectCenterValue = 0.5f + (count % 2 == 0 ? _normalizedObjectSize / 2 : 0);
  if (count == 0) return;
  // The first item stands in the middle: five of them as 3, 4, 0, 1, 2.
  const auto last = int32_t(Owner().Children().size()) - 1;
  // Each item in turn goes to the end, so the order of the loop becomes the order of the row.
  for (int32_t i = 0; i < count; ++i) { _items[size_t((i + count / 2 + 1) % count)]->Owner().SetSiblingIndex(last); }
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&CyclingCollectionBinding::CenterScrollRect>(this));
  InvokeIndexSelectionMethod();
}

void CyclingCollectionBinding::CenterScrollRect() {
  if (!_scrollRect) return;
  Engine::LayoutNow();  // the wheel may have another size
  _scrollRect->SetPlace({_scrollRect->Place().X, _scrollRectCenterValue});
}

// The remainder of a negative number is negative in C++: -1 of 5 gives -1, and adding 5 makes it
// 4.
static int32_t Wrapped(int32_t index, int32_t count) { return (index % count + count) % count; }

// Needs a list that is not empty, since Wrapped divides by its size.
Engine::SceneObject& CyclingCollectionBinding::ItemAt(int32_t slotsFromMiddle) const {
  return _items[size_t(Wrapped(_selectedIndex + slotsFromMiddle, int32_t(_items.size())))]->Owner();
}

// ---- Scrolling

void CyclingCollectionBinding::OnScrollRectValueChanged(Engine::Vector2 position) {
  // With fewer than two items the slot size is 0, and the cycling loops would never end.
  if (_resolvingRectValue || _items.size() < 2 || !_items.front()) return;
  _resolvingRectValue = true;  // what moves now was moved here
  const Engine::Finally end(Engine::Bind(this, [this] { _resolvingRectValue = false; }));
  // Downward cycling is tried only if upward did nothing. Both correct the position in place.
  if (!HandleCyclingUp(position) && !HandleCyclingDown(position)) return;
  _scrollRect->SetPlace(position);
  _scrollRect->ContinueDrag();
  InvokeIndexSelectionMethod();
}

// With five items the limit is 0.5 + 0.125 = 0.625. A place of 0.7 becomes 0.45, the bottom item
// moves to the top and the selection goes from 0 to 4.
bool CyclingCollectionBinding::HandleCyclingUp(Engine::Vector2& position) {
  const float limit = _scrollRectCenterValue + _normalizedObjectSize / 2;
  if (position.Y <= limit) return false;
  const auto count = int32_t(_items.size());
  for (; position.Y > limit; position.Y -= _normalizedObjectSize) {
    // ItemAt counts from _selectedIndex, so the item has to move before the index changes.
    ItemAt(count / 2).SetSiblingIndex(ItemAt(-(count - 1) / 2).SiblingIndex());
    _selectedIndex = Wrapped(_selectedIndex - 1, count);
  }
  return true;
}

// The mirror image: with five items 0.3 is below 0.375 and becomes 0.55, the top item moves to the
// bottom and the selection goes from 0 to 1.
bool CyclingCollectionBinding::HandleCyclingDown(Engine::Vector2& position) {
  const float limit = _scrollRectCenterValue - _normalizedObjectSize / 2;
  if (position.Y >= limit) return false;
  const auto count = int32_t(_items.size());
  for (; position.Y < limit; position.Y += _normalizedObjectSize) {
    ItemAt(-(count - 1) / 2).SetSiblingIndex(ItemAt(count / 2).SiblingIndex());
    _selectedIndex = Wrapped(_selectedIndex + 1, count);
  }
  return true;
}

// ---- The spring

float CyclingCollectionBinding::GetSpringForce(float displacement, float velocity, float stiffness, float damping) {
  return -stiffness * displacement - velocity * damping;
}

void CyclingCollectionBinding::HandleFrame() {
  if (!_scrollRect || _scrollRect->IsDragging() || !_scrollRect->Content || _items.size() < 2) return;
  const auto count = float(_items.size());
  const float height = _scrollRect->Content->Size().Y;
  const float velocity = _scrollRect->Velocity.Y / height;
  // The spring leaves a fast wheel alone, and also one that has come to rest, even off the centre.
  if (height <= 0 || std::abs(velocity * count) > 0.5f || Engine::IsNear(_scrollRect->Velocity.Y, 0)) return;
  const float displacement = _scrollRectCenterValue - _scrollRect->Place().Y;
  // Multiplying by the count measures in slots. Five items at 0.45 are 0.05 * 5 = 0.25 slots off,
  // which gives a force of -0.0625 before damping at the default stiffness.
  const float force = GetSpringForce(displacement * count, velocity * count, SpringStiffness, SpringDamping);
  _scrollRect->Velocity.Y = (velocity + force * SpringMass) * height;
}

}  // namespace Quib
