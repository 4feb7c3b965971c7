#pragma once

#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/Controls.h"
#include "source/Common/Components/Unused/RectHelpers.h"

namespace Quib {

// ---- Like another rectangle

class UIAligner : public Engine::UiComponent {
 public:
  NESTED_ENUM(UIAlignMode, Horizontal = 0, Vertical = 1, Both = 2)
  UIAlignMode Mode = UIAlignMode::Horizontal;
  Engine::Ref<Engine::UiRect> ReferenceElement;
  Engine::Vector2 OffsetPosition, OffsetSize;

  void UpdatePosition();  // also called whenever it fades in or out
  void HandleFrame() override;

 private:
  float _alpha = -1;
  DESCRIBED(UIAligner)
};

// Makes the LayoutElement beside it prefer the size of another rectangle, plus the minimum given here.
class UIRectResizerX : public Engine::UiComponent {
 public:
  float minimumWidth = 770;
  Engine::Ref<Engine::UiRect> ReferenceElement;
  void UpdateSize();
  DESCRIBED(UIRectResizerX)
};
class UIRectResizerY : public Engine::UiComponent {
 public:
  float minimumHeight = 770;
  Engine::Ref<Engine::UiRect> ReferenceElement;
  bool KeepUpdating = false;
  void UpdateSize();
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::UiRect> _rectTransform;  // with the LayoutElement to change; missing: its own
  DESCRIBED(UIRectResizerY)
};

class CopyRectSize : public Engine::UiComponent {
 public:
  Engine::Ref<Engine::UiRect> TargetToCopy, TargetToPasteRect;  // the second one: none means its own
  bool AutoPaste = false;                                       // each time it is enabled
  Engine::Vector2 Multiplier{1, 1};
  void PasteRect();
  void HandleEnable() override;
  DESCRIBED(CopyRectSize)
};

// ---- By the screen and its cameras

// Larger on narrow screens.
class ScreenRatioScale : public Engine::Component {
 public:
  float MinAspectRatio = 1.33f, MaxAspectRatio = 1.77f, MinScale = 1, MaxScale = 1.25f;
  void HandleEnable() override;
  DESCRIBED(ScreenRatioScale)
};

// Keeps an element of the interface at the place where the screen shows an object of the world.
class WorldSpaceToCanvasSpace : public Engine::UiComponent {
 public:
  Engine::Ref<Engine::SceneObject> WorldReference;
  Engine::Ref<Engine::UiRect> Canvas;
  Engine::Ref<Engine::Camera> TargetCamera;
  void HandleFrame() override;
  DESCRIBED(WorldSpaceToCanvasSpace)
};

// Moves to the left as another object moves to the right.
class UIScrollCamera : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> referenceTransform;
  void HandleFrame() override;
  DESCRIBED(UIScrollCamera)
};

// ---- The drawing order

class UIChangeCanvasSorting : public Engine::Component {
 public:
  Engine::Ref<Engine::Canvas> TargetCanvas;
  void ChangeCanvasSortOrder(int32_t order);
  void ToggleSortOrder();
  void SetSortOrderOff();
  DESCRIBED(UIChangeCanvasSorting)
};
class ChangeOrderInLayer : public Engine::Component {
 public:
  void ChangeOrder(int32_t order);
  DESCRIBED(ChangeOrderInLayer)
};

// Lifts one of its targets above all others, and shows what dims them.
class HighlightUIElement : public Engine::Component {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> Targets;
  Engine::Ref<Engine::Animator> HighlightObject;
  void Highlight(int32_t index);
  void HighlightOut(int32_t index);

 private:
  bool HighlightOn = false;
  int32_t OldSorting = 0;
  DESCRIBED(HighlightUIElement)
};

// Moves the entries of a list that lie above one of them down, so that this one has room.
class RectLerpReordableList : public Engine::Component {
 public:
  std::vector<Engine::Ref<UIRectLerpGlobal>> UIRectLerps;
  bool PopulateNow = false;
  int32_t IndexToHighlight = 0;
  void HighlightThis(const Engine::Ref<UIRectLerpGlobal>& item);
  void HandleEnable() override { Populate(); }
  void HandleFrame() override;

 private:
  void Populate();
  DESCRIBED(RectLerpReordableList)
};
class HighlightThisRectLerp : public Engine::Component {
 public:
  Engine::Ref<RectLerpReordableList> RectListContainer;
  Engine::Ref<UIRectLerpGlobal> Target;
  void HighlightNow();
  DESCRIBED(HighlightThisRectLerp)
};

// ---- Others

// Makes the borders of a row available to animations.
class UIAnimateLayoutElement : public Engine::Component {
 public:
  Engine::Ref<Engine::LineGroup> Target;
  int32_t Left = 0, Right = 0, Top = 0, Bottom = 0;
  float Spacing = 0;
  void HandleEnable() override;
  DESCRIBED(UIAnimateLayoutElement)
};

}  // namespace Quib
