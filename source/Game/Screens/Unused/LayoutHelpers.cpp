/*
 * Small components that size, place, scale or order parts of the interface. Some act each frame or
 * when enabled, others wait for a call such as ChangeOrder or HighlightNow. Without a reference,
 * the aligner and the resizers write 0, while the camera and sorting components leave things as
 * they are. HighlightThisRectLerp hands its target to a RectLerpReordableList, which does the
 * work.
 */
#include "source/Game/Screens/Unused/LayoutHelpers.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "source/Common/Components/CanvasParent.h"
#include "source/Common/Components/WorldToCanvasPosition.h"

namespace Quib {

DESCRIBE(UIAligner, Engine::UiComponent, Mode, ReferenceElement, OffsetPosition, OffsetSize, UpdatePosition);
DESCRIBE(UIRectResizerX, Engine::UiComponent, minimumWidth, ReferenceElement, UpdateSize);
DESCRIBE(UIRectResizerY, Engine::UiComponent, minimumHeight, ReferenceElement, KeepUpdating, UpdateSize,
         _rectTransform);
DESCRIBE(CopyRectSize, Engine::UiComponent, TargetToCopy, AutoPaste, Multiplier, TargetToPasteRect, PasteRect);
DESCRIBE(ScreenRatioScale, Engine::Component, MinAspectRatio, MaxAspectRatio, MinScale, MaxScale);
DESCRIBE(WorldSpaceToCanvasSpace, Engine::UiComponent, WorldReference, Canvas, TargetCamera);
DESCRIBE(UIScrollCamera, Engine::Component, referenceTransform);
DESCRIBE(UIChangeCanvasSorting, Engine::Component, TargetCanvas, ChangeCanvasSortOrder, ToggleSortOrder,
         SetSortOrderOff);
DESCRIBE(ChangeOrderInLayer, Engine::Component, ChangeOrder);
DESCRIBE(HighlightUIElement, Engine::Component, Targets, HighlightObject, Highlight, HighlightOut);
DESCRIBE(RectLerpReordableList, Engine::Component, UIRectLerps, PopulateNow, IndexToHighlight, HighlightThis);
DESCRIBE(HighlightThisRectLerp, Engine::Component, RectListContainer, Target, HighlightNow);
DESCRIBE(UIAnimateLayoutElement, Engine::Component, Target, Left, Right, Top, Bottom, Spacing);

static void SetSize(Engine::UiRect& rect, Engine::Vector2 size) {
  rect.SetSize(0, size.X);
  rect.SetSize(1, size.Y);
}

// ---- Like another rectangle

void UIAligner::HandleFrame() {
  const auto group = Owner().FindAbove<Engine::CanvasGroup>();
  const float alpha = group ? group->EffectiveAlpha() : 1;
  // _alpha starts at -1, which can't equal the 1 used without a group, so the first frame aligns
  // too. Later frames do so only when the opacity has changed, not when the reference moves.
  if (std::exchange(_alpha, alpha) != alpha) UpdatePosition();
}

void UIAligner::UpdatePosition() {
  Engine::Vector3 place = Owner().LocalPosition(), scale, reference;
  Engine::Vector2 size = GetRect().Size(), referenceSize;
  if (ReferenceElement) {
    scale = ReferenceElement->Owner().LocalScale();
    reference = ReferenceElement->Owner().LocalPosition();
    referenceSize = ReferenceElement->Size();
  }
  // Both passes this test and the next one. The offset is added after scaling: a reference at X
  // 100 with a scale of 2 and an offset of 10 gives 210. An axis that the mode leaves out keeps
  // its place and size.
  if (Mode != UIAlignMode::Vertical) {
    place.X = ReferenceElement ? OffsetPosition.X + reference.X * scale.X : 0;
    size.X = ReferenceElement ? OffsetSize.X + referenceSize.X * scale.X : 0;
  }
  if (Mode != UIAlignMode::Horizontal) {
    place.Y = ReferenceElement ? OffsetPosition.Y + reference.Y * scale.Y : 0;
    size.Y = ReferenceElement ? OffsetSize.Y + referenceSize.Y * scale.X : 0;
  }
  SetSize(GetRect(), size);
  Owner().SetLocalPosition(place);
}

void UIRectResizerX::UpdateSize() {
  auto element = Owner().Find<Engine::LayoutElement>();
  // The minimum is added, not compared: a reference 200 wide and the default of 770 give 970.
  if (element) element->Preferred.X = ReferenceElement ? ReferenceElement->Size().X + minimumWidth : 0;
}

void UIRectResizerY::UpdateSize() {
  auto element = (_rectTransform ? _rectTransform->Owner() : Owner()).Find<Engine::LayoutElement>();
  if (element) element->Preferred.Y = ReferenceElement ? ReferenceElement->Size().Y + minimumHeight : 0;
}
void UIRectResizerY::HandleFrame() {
  if (KeepUpdating) UpdateSize();
}

void CopyRectSize::PasteRect() {
  if (!TargetToCopy) return;
  const Engine::Vector2 size = TargetToCopy->Size();
  // Each axis has its own factor: 400 by 300 with a Multiplier of {0.5, 1} becomes 200 by 300.
  SetSize(TargetToPasteRect ? *TargetToPasteRect : GetRect(), {size.X * Multiplier.X, size.Y * Multiplier.Y});
}
void CopyRectSize::HandleEnable() {
  if (AutoPaste) PasteRect();
}

// ---- By the screen and its cameras

void ScreenRatioScale::HandleEnable() {
  const float ratio = float(Engine::Device().ScreenWidth) / float(Engine::Device().ScreenHeight);
  const float range = MaxAspectRatio - MinAspectRatio;
  // MaxScale comes first because the scale falls as the ratio grows. With the defaults, 1.33 gives
  // 1.25, 1.77 gives 1, and 1.55 lies halfway, at 1.125. Equal limits would divide by zero, so
  // they use MaxScale.
  const float scale = Engine::Lerp(MaxScale, MinScale, range == 0 ? 0 : (ratio - MinAspectRatio) / range);
  Owner().SetLocalScale({scale, scale, scale});
}

void WorldSpaceToCanvasSpace::HandleFrame() {
  if (!WorldReference || !Canvas || !TargetCamera) return;
  GetRect().AnchoredPosition =
      WorldToCanvasPosition::ConvertWorldToCanvasPosition(*Canvas, *TargetCamera, WorldReference->Position());
}

void UIScrollCamera::HandleFrame() {
  if (!referenceTransform) return;
  // Starts from the current place so that Y and Z stay. A reference at X 30 puts this object at
  // -30.
  Engine::Vector3 place = Owner().LocalPosition();
  place.X = -referenceTransform->LocalPosition().X;
  Owner().SetLocalPosition(place);
}

// ---- The drawing order

void UIChangeCanvasSorting::ChangeCanvasSortOrder(int32_t order) {
  if (!TargetCanvas) return;
  TargetCanvas->OverrideSorting = true;
  TargetCanvas->SortingOrder = order;
}
void UIChangeCanvasSorting::ToggleSortOrder() {
  // SortingOrder is left alone, so switching back on returns to the order set last.
  if (TargetCanvas) TargetCanvas->OverrideSorting = !TargetCanvas->OverrideSorting;
}
void UIChangeCanvasSorting::SetSortOrderOff() {
  if (TargetCanvas) TargetCanvas->OverrideSorting = false;
}

void ChangeOrderInLayer::ChangeOrder(int32_t order) {
  if (auto canvas = Owner().Find<Engine::Canvas>()) canvas->SortingOrder = order;
}

// OldSorting has room for one target, so HighlightOut must come before the next Highlight, even
// for the same target. An index outside Targets, below 0 included, makes at() throw.
void HighlightUIElement::Highlight(int32_t index) {
  constexpr int32_t aboveAll = 51;
  Engine::SceneObject& target = *Targets.at(size_t(index));
  target.Require<CanvasParent>();
  // Stays 0 for a canvas that didn't override its sorting; HighlightOut then sets that order.
  OldSorting = 0;
  if (auto canvas = target.Find<Engine::Canvas>()) {
    if (canvas->OverrideSorting) OldSorting = canvas->SortingOrder;
    canvas->OverrideSorting = true;
    canvas->SortingOrder = aboveAll;
  }
  // While the highlight is on, a further call still lifts its target but doesn't send "in" again.
  if (std::exchange(HighlightOn, true) || !HighlightObject) return;
  HighlightObject->Owner().SetActive(true);
  HighlightObject->SetTrigger("in");
}

void HighlightUIElement::HighlightOut(int32_t index) {
  if (auto canvas = Targets.at(size_t(index))->Find<Engine::Canvas>()) canvas->SortingOrder = OldSorting;
  if (HighlightObject) HighlightObject->SetTrigger("out");
  HighlightOn = false;
}

void RectLerpReordableList::HandleFrame() {
  // Clears the flag while reading it, so one request gives one Populate.
  if (std::exchange(PopulateNow, false)) Populate();
}

void RectLerpReordableList::Populate() {
  for (auto* child : Owner().Children()) {
    if (auto entry = child->FindBelow<UIRectLerpGlobal>()) UIRectLerps.push_back(entry);
  }
}

void RectLerpReordableList::HighlightThis(const Engine::Ref<UIRectLerpGlobal>& item) {
  const auto found = std::ranges::find(UIRectLerps, item);
  // An unknown item ends here, and so does any item if the list is empty, so entry 0 exists below.
  if (found == UIRectLerps.end()) return;
  const size_t highlighted = size_t(found - UIRectLerps.begin());
  const auto trigger = [this](size_t entry, const char* name) {
    if (auto animator = UIRectLerps[entry]->Owner().FindAbove<Engine::Animator>()) animator->SetTrigger(name);
  };
  IndexToHighlight = int32_t(highlighted);
  item->positionEnd = UIRectLerps[0]->positionStart;
  for (size_t i = 1; i <= highlighted; ++i) {
    // The last entry has no next one whose start it could take, so the test keeps the access
    // inside the list.
    if (i + 1 < UIRectLerps.size()) UIRectLerps[i]->positionEnd = UIRectLerps[i + 1]->positionStart;
    trigger(i, "MoveDown");
  }
  trigger(highlighted, "Highlight");
}

void HighlightThisRectLerp::HighlightNow() {
  if (RectListContainer) RectListContainer->HighlightThis(Target);
}

// ---- Others

void UIAnimateLayoutElement::HandleEnable() {
  // Without a target the whole object is switched off. Otherwise the four borders start from the
  // target's current padding, replacing what the fields held before.
  if (!Target) return Owner().SetActive(false);
  const auto& padding = Target->Padding;
  Left = int32_t(padding.Left);
  Right = int32_t(padding.Right);
  Top = int32_t(padding.Top);
  Bottom = int32_t(padding.Bottom);
}

}  // namespace Quib
