#pragma once

#include <string>
#include <vector>

#include "engine/ui/UiRect.h"

namespace Engine {

// What something needs along an axis (0 width, 1 height).
struct LayoutSize {
  float Min = 0, Preferred = 0, Flexible = 0;
  bool operator==(const LayoutSize&) const = default;
};
struct Sized {  // images, labels, groups; a LayoutElement goes before them
  virtual ~Sized() = default;
  virtual LayoutSize SizeAlong(int32_t axis) const = 0;
};
LayoutSize SizeOf(UiRect& rect, int32_t axis);  // by all that is enabled on its object

struct LayoutElement : UiComponent, Sized {
  Vector2 Min{-1, -1}, Preferred{-1, -1}, Flexible{-1, -1};  // -1: not set
  LayoutSize SizeAlong(int32_t axis) const override;
  DESCRIBED(LayoutElement)
};

struct Padding {  // in data a list in this order, or by name
  float Left = 0, Right = 0, Top = 0, Bottom = 0;
  bool operator==(const Padding&) const = default;
};
bool ReadData(const Any& data, Padding& target);
Any WriteData(const Padding& value);

// What an authored "MiddleRight" means: 0..1 from the left and from the top.
Vector2 AlignmentShare(std::string_view alignment);

// Reads again and again what a rectangle needs, without searching its components each time.
struct SizeReader {
  Ref<UiRect> Rect;
  LayoutSize Read(int32_t axis);

 private:
  struct Part {
    Ref<Component> Owner;
    const Sized* Size;
    bool IsElement;
  };
  std::vector<Part> _parts;
  uint32_t _companions = 0;
};

// Takes part in the layout step while enabled: all measure upwards, then place downwards, first the widths, then the
// heights. In a frame in which nothing of theirs changed they only look. Overridden handlers call the base's.
struct LayoutPart : UiComponent {
  ~LayoutPart() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  friend struct LayoutRun;
  virtual bool HasChanged() = 0;
  virtual void Measure(int32_t axis) = 0;
  virtual void Place(int32_t) {}
  int32_t _place = -1;  // in the list of those that take part
  DESCRIBED(LayoutPart)
};

// Places active children in child order, when its inputs changed, it was switched on or marked: children moved by code
// stay.
struct LayoutGroup : LayoutPart, Sized {
  Engine::Padding Padding;
  Vector2 Spacing;
  std::string Alignment = "UpperLeft";
  // The four passes, in this order: measure upwards, place downwards.
  virtual void MeasureWidth() = 0;
  virtual void PlaceWidth() = 0;
  virtual void MeasureHeight() = 0;
  virtual void PlaceHeight() = 0;
  LayoutSize SizeAlong(int32_t axis) const override { return _size[axis]; }  // as last measured
  void HandleEnable() override;

 protected:
  struct Item {  // an active child
    SizeReader Reader;
    LayoutSize Size[2];
    UiRect& Rect() const { return *Reader.Rect; }
  };
  const std::vector<Item>& Items(int32_t axis);  // with what they need along it now
  virtual LayoutSize SizeOfItem(Item& item, int32_t axis) const;
  virtual size_t Settings() const;  // a hash of the fields that the placing depends on
  void SetSizeAlong(int32_t axis, LayoutSize size) { _size[axis] = size; }
  float PaddingAlong(int32_t axis) const;
  // Where a length that leaves `spare` begins, by padding and alignment; from the left or the top.
  float StartOf(int32_t axis, float spare) const;
  void PlaceItem(const Item& item, int32_t axis, float start);  // keeps its size
  void PlaceItem(const Item& item, int32_t axis, float start, float size);

 private:
  friend void MarkLayout(UiRect& rect);
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  void Place(int32_t axis) override;
  void Look(int32_t axis);

  std::vector<Item> _items;
  LayoutSize _size[2];
  Vector2 _placedIn;  // its own size then
  size_t _settings = 0;
  bool _isStale[2] = {true, true};
  int32_t _lookedAt[2] = {0, 0};  // the pass
  DESCRIBED(LayoutGroup)
};

struct LineGroup : LayoutGroup {  // a row or column
  bool IsVertical = false, ControlsWidth = false, ControlsHeight = false, ExpandsWidth = true, ExpandsHeight = true;
  void MeasureWidth() override { MeasureAlong(0); }
  void PlaceWidth() override { PlaceAlong(0); }
  void MeasureHeight() override { MeasureAlong(1); }
  void PlaceHeight() override { PlaceAlong(1); }

 protected:
  LayoutSize SizeOfItem(Item& item, int32_t axis) const override;
  size_t Settings() const override;

 private:
  void MeasureAlong(int32_t axis);
  void PlaceAlong(int32_t axis);
  void PlaceInLine(int32_t axis);
  void PlaceAcross(int32_t axis);
  DESCRIBED(LineGroup)
};

struct GridGroup : LayoutGroup {
  Vector2 CellSize{100, 100};
  int32_t Constraint = 0, ConstraintCount = 2;  // 0 flexible, 1 columns, 2 rows
  std::string StartCorner = "UpperLeft";
  void MeasureWidth() override;
  void PlaceWidth() override;
  void MeasureHeight() override;
  void PlaceHeight() override;

 protected:
  LayoutSize SizeOfItem(Item& item, int32_t axis) const override;
  size_t Settings() const override;

 private:
  int32_t Columns(int32_t count) const;
  void PlaceAlong(int32_t axis);
  DESCRIBED(GridGroup)
};

// Gives its rectangle the size that its content prefers.
struct SizeFitter : LayoutPart {
  bool FitsWidth = false, FitsHeight = false;
  void Fit(int32_t axis);  // at once

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  SizeReader _reader;
  DESCRIBED(SizeFitter)
};

struct AspectFitter : LayoutPart {
  float Ratio = 1;  // width by height
  bool WidthLeads = true;

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  DESCRIBED(AspectFitter)
};

void MarkLayout(UiRect& rect);  // placed anew in the next layout step
void LayoutNow();

}  // namespace Engine
