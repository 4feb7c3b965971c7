#pragma once

#include <string>
#include <vector>

#include "engine/ui/UiRect.h"

namespace Engine {

// The size that an element needs along an axis (0 width, 1 height).
struct LayoutSize {
  float Min = 0, Preferred = 0, Flexible = 0;
  bool operator==(const LayoutSize&) const = default;
};
struct Sized {  // implemented by images, labels and groups; the values of a LayoutElement take precedence
  virtual ~Sized() = default;
  virtual LayoutSize SizeAlong(int32_t axis) const = 0;
  // Speeds up lists of thousands: an unchanged number means unchanged sizes; 0: read the sizes each time.
  virtual uint32_t SizeVersion() const { return 0; }
};
LayoutSize SizeOf(UiRect& rect, int32_t axis);  // combines all enabled components of its object

struct LayoutElement : UiComponent, Sized {
  Vector2 Min{-1, -1}, Preferred{-1, -1}, Flexible{-1, -1};  // -1: not set
  bool IgnoresLayout = false;                                // if set in the data, groups don't move it
  LayoutSize SizeAlong(int32_t axis) const override;
  DESCRIBED(LayoutElement)
};

struct Padding {  // in data a list in this order, or an object with these names
  float Left = 0, Right = 0, Top = 0, Bottom = 0;
  bool operator==(const Padding&) const = default;
};
bool ReadData(const Any& data, Padding& target);
Any WriteData(const Padding& value);

// Converts an alignment such as "MiddleRight" to 0..1 from the left and from the top.
Vector2 AlignmentShare(std::string_view alignment);

// Measures a rectangle and caches the result until something changes.
struct SizeReader {
  explicit SizeReader(Ref<UiRect> rect = {}) : Rect(std::move(rect)) {}
  LayoutSize Read(int32_t axis);
  Ref<UiRect> Rect;

 private:
  struct Part {
    Ref<Component> Owner;
    const Sized* Size;
    bool IsElement;
    uint32_t Version = 0;
  };
  bool Collect();
  bool HasChanged();
  LayoutSize Calculate(int32_t axis) const;

  std::vector<Part> _parts;
  LayoutSize _size[2];
  uint32_t _companions = 0;  // the rectangle's CompanionCount when the parts were collected
  int32_t _pass = 0;         // the layout pass in which it last checked for changes
};

// Takes part in the layout step while enabled: first for widths, then for heights; children are measured before their
// parents and placed after them. If nothing has changed, only the check runs. Overridden handlers must call the base
// class.
struct LayoutPart : UiComponent {
  ~LayoutPart() override;
  void HandleEnable() override;
  void HandleDisable() override;

 protected:
  void NotifyParent() const;  // tells the parent layout that this step has changed its size

 private:
  friend struct LayoutRun;
  virtual bool HasChanged() = 0;
  virtual void Measure(int32_t axis) = 0;
  virtual void Place(int32_t) {}
  virtual bool GoesFirst() const { return false; }  // true: measured before the other parts of the same object
  int32_t _index = -1;                              // in the list of layout parts; -1: not in it
  DESCRIBED(LayoutPart)
};

// Places its active children in order, but only after a change of its inputs, after being enabled, or when marked:
// children moved by code stay where they are.
struct LayoutGroup : LayoutPart, Sized {
  Engine::Padding Padding;
  Vector2 Spacing;
  std::string Alignment = "UpperLeft";
  // The four passes in this order. Children are measured before their parents and placed after them.
  virtual void MeasureWidth() = 0;
  virtual void PlaceWidth() = 0;
  virtual void MeasureHeight() = 0;
  virtual void PlaceHeight() = 0;
  LayoutSize SizeAlong(int32_t axis) const override { return _size[axis]; }  // the last measurement
  uint32_t SizeVersion() const override { return _sizeVersion; }
  void HandleEnable() override;

 protected:
  struct Item {  // an active child
    SizeReader Reader;
    LayoutSize Size[2];
    UiRect& Rect() const { return *Reader.Rect; }
  };
  const std::vector<Item>& Items();  // with their current sizes, read once per pass
  virtual LayoutSize SizeOfItem(Item& item, int32_t axis) const;
  virtual size_t Settings() const;  // a hash of all fields that affect the layout
  void SetSizeAlong(int32_t axis, LayoutSize size);
  float PaddingAlong(int32_t axis) const;
  float SpacingAlong(int32_t axis) const { return axis == 0 ? Spacing.X : Spacing.Y; }
  // Returns the offset from the left or the top at which content of this length begins, from padding and alignment.
  float StartOf(int32_t axis, float length) const;
  void PlaceItem(const Item& item, int32_t axis, float start, float size);

 private:
  friend void MarkLayout(UiRect& rect);
  friend struct LayoutPart;
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  void Place(int32_t axis) override;
  bool GoesFirst() const override { return true; }
  void Collect();
  void CheckItems();

  // Code may change the fields of the group and its children at any time, so each layout step first compares them with
  // these.
  std::vector<Item> _items;
  size_t _settings = 0;
  Vector2 _placedIn;                // the group's own size at the last placement
  bool _isStale[2] = {true, true};  // true: has to be measured and placed again along this axis
  bool _mustCheckItems = true;      // an item has changed its size since the last check
  // The size reported to the parent group.
  LayoutSize _size[2];
  uint32_t _sizeVersion = 1;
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
  bool Controls(int32_t axis) const { return axis == 0 ? ControlsWidth : ControlsHeight; }
  bool IsInLine(int32_t axis) const { return IsVertical == (axis == 1); }
  void MeasureAlong(int32_t axis);
  void PlaceAlong(int32_t axis);
  DESCRIBED(LineGroup)
};

struct GridGroup : LayoutGroup {
  Vector2 CellSize{100, 100};
  int32_t Constraint = 0, ConstraintCount = 2;  // 0 flexible, 1 columns, 2 rows
  std::string StartCorner = "UpperLeft";
  void MeasureWidth() override;
  void PlaceWidth() override { PlaceAlong(0); }
  void MeasureHeight() override;
  void PlaceHeight() override { PlaceAlong(1); }

 protected:
  LayoutSize SizeOfItem(Item&, int32_t) const override { return {}; }  // all cells have the same size
  size_t Settings() const override;

 private:
  int32_t Columns(int32_t count) const;
  float Length(int32_t axis, int32_t cells) const;  // without padding
  void PlaceAlong(int32_t axis);
  DESCRIBED(GridGroup)
};

// Gives its rectangle the size that its content prefers.
struct SizeFitter : LayoutPart {
  bool FitsWidth = false, FitsHeight = false;
  void Fit(int32_t axis);  // immediately

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  float Wanted(int32_t axis);
  SizeReader _reader;
  DESCRIBED(SizeFitter)
};

struct AspectFitter : LayoutPart {
  float Ratio = 1;  // width divided by height
  bool WidthLeads = true;

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  DESCRIBED(AspectFitter)
};

void MarkLayout(UiRect& rect);  // requests a new placement in the next layout step
void LayoutNow();

}  // namespace Engine
