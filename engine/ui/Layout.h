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
  // So that lists of thousands are looked at quickly: the same number as before means the same sizes; 0: ask for them.
  virtual uint32_t SizeVersion() const { return 0; }
};
LayoutSize SizeOf(UiRect& rect, int32_t axis);  // by all that is enabled on its object

struct LayoutElement : UiComponent, Sized {
  Vector2 Min{-1, -1}, Preferred{-1, -1}, Flexible{-1, -1};  // -1: not set
  bool IgnoresLayout = false;                                // authored: groups leave it where it is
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

// Asks again and again what a rectangle needs; as long as nothing changed, the answer is at hand.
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
  LayoutSize Ask(int32_t axis) const;

  std::vector<Part> _parts;
  LayoutSize _size[2];
  uint32_t _companions = 0;  // of the rectangle, when the parts were collected
  int32_t _pass = 0;         // of the layout in which it last looked
};

// Takes part in the layout step while enabled: first the widths, then the heights, each measured upwards and placed
// downwards. While nothing has changed it only looks. Overridden handlers call the base's.
struct LayoutPart : UiComponent {
  ~LayoutPart() override;
  void HandleEnable() override;
  void HandleDisable() override;

 protected:
  void TellAbove() const;  // that this step has changed its size

 private:
  friend struct LayoutRun;
  virtual bool HasChanged() = 0;
  virtual void Measure(int32_t axis) = 0;
  virtual void Place(int32_t) {}
  virtual bool GoesFirst() const { return false; }  // on the same object
  int32_t _index = -1;                              // in the list of those that take part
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
  uint32_t SizeVersion() const override { return _sizeVersion; }
  void HandleEnable() override;

 protected:
  struct Item {  // an active child
    SizeReader Reader;
    LayoutSize Size[2];
    UiRect& Rect() const { return *Reader.Rect; }
  };
  const std::vector<Item>& Items();  // with what they need now; asked for once in a pass
  virtual LayoutSize SizeOfItem(Item& item, int32_t axis) const;
  virtual size_t Settings() const;  // a hash of the fields that the placing depends on
  void SetSizeAlong(int32_t axis, LayoutSize size);
  float PaddingAlong(int32_t axis) const;
  float SpacingAlong(int32_t axis) const { return axis == 0 ? Spacing.X : Spacing.Y; }
  // From the left or the top, by padding and alignment: where what needs this much begins.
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
  void Look();

  // Anybody may write its fields and its children's, so each layout begins by a look whether these are still the same.
  std::vector<Item> _items;
  size_t _settings = 0;
  Vector2 _placedIn;                // its own size when it last placed them
  bool _isStale[2] = {true, true};  // something isn't: along this axis it measures and places anew
  bool _mustLook = true;            // an item has got another size since the look
  // What the group above asks for.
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
  LayoutSize SizeOfItem(Item&, int32_t) const override { return {}; }  // all get the same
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
  void Fit(int32_t axis);  // at once

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  float Wanted(int32_t axis);
  SizeReader _reader;
  DESCRIBED(SizeFitter)
};

struct AspectFitter : LayoutPart {
  float Ratio = 1;  // width to height
  bool WidthLeads = true;

 private:
  bool HasChanged() override;
  void Measure(int32_t axis) override;
  DESCRIBED(AspectFitter)
};

void MarkLayout(UiRect& rect);  // placed anew in the next layout step
void LayoutNow();

}  // namespace Engine
