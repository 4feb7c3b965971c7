#pragma once

#include "engine/ui/UiRect.h"

namespace Engine {

struct LayoutSize {
  float Min = 0, Preferred = 0, Flexible = 0;
};
struct Sized {
  virtual ~Sized() = default;
  virtual LayoutSize SizeAlong(int32_t axis) const = 0;
};  // images, labels, groups; a LayoutElement goes before them
struct LayoutElement : Component, Sized {
  Vector2 Min{-1, -1}, Preferred{-1, -1}, Flexible{-1, -1};
};  // -1: not set
struct Padding {
  float Left = 0, Right = 0, Top = 0, Bottom = 0;
};
struct LayoutGroup
    : Component,
      Sized {  // places active children in child order, when its inputs changed, it was switched on or marked: children moved by code stay
  Engine::Padding Padding;
  Vector2 Spacing;
  std::string Alignment = "UpperLeft";
  virtual void MeasureWidth() = 0;  // the four passes, in this order: measure upwards, place downwards
  virtual void PlaceWidth() = 0;
  virtual void MeasureHeight() = 0;
  virtual void PlaceHeight() = 0;
};
struct LineGroup : LayoutGroup {  // a row or column
  bool IsVertical = false, ControlsWidth = false, ControlsHeight = false, ExpandsWidth = true, ExpandsHeight = true;
};
struct GridGroup : LayoutGroup {
  Vector2 CellSize{100, 100};
  int32_t Constraint = 0, ConstraintCount = 2;
  std::string StartCorner = "UpperLeft";
};  // 0 flexible, 1 columns, 2 rows
struct SizeFitter : Component {
  bool FitsWidth = false, FitsHeight = false;
  void Fit(int32_t axis);
};  // Fit: at once
struct AspectFitter : Component {
  float Ratio = 1;
  bool WidthLeads = true;
};
void MarkLayout(UiRect& rect);  // placed anew in the next layout step
void LayoutNow();

}  // namespace Engine
