#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/core/Frame.h"
#include "engine/core/Time.h"

namespace Engine {

DESCRIBE(LayoutElement, UiComponent, Min, Preferred, Flexible, IgnoresLayout);
DESCRIBE(LayoutPart, UiComponent);
DESCRIBE(LayoutGroup, LayoutPart, Padding, Spacing, Alignment);
DESCRIBE(LineGroup, LayoutGroup, IsVertical, ControlsWidth, ControlsHeight, ExpandsWidth, ExpandsHeight);
DESCRIBE(GridGroup, LayoutGroup, CellSize, Constraint, ConstraintCount, StartCorner);
DESCRIBE(SizeFitter, LayoutPart, FitsWidth, FitsHeight);
DESCRIBE(AspectFitter, LayoutPart, Ratio, WidthLeads);

static float Along(Vector2 v, int32_t axis) { return axis == 0 ? v.X : v.Y; }
static bool Differ(float a, float b) {
  constexpr float rounding = 1e-3f;  // of a stretched size
  return std::abs(a - b) > rounding;
}

// ---- Values

bool ReadData(const Any& data, Padding& target) {
  constexpr std::pair<const char*, float Padding::*> sides[] = {
      {"Left", &Padding::Left}, {"Right", &Padding::Right}, {"Top", &Padding::Top}, {"Bottom", &Padding::Bottom}};
  target = {};
  if (data.IsNone()) return true;
  if (data.Is<ValueMap>()) {
    for (const auto& [name, side] : sides) target.*side = float(data[name].ToNumber());
    return true;
  }
  if (!data.Is<ValueList>() || data.Count() != std::size(sides)) return false;
  for (size_t i = 0; i < std::size(sides); ++i) FromAny(data[i], target.*sides[i].second);
  return true;
}

Any WriteData(const Padding& value) { return ValueList{value.Left, value.Right, value.Top, value.Bottom}; }

Vector2 AlignmentShare(std::string_view alignment) {
  auto names = [alignment](std::string_view side) { return alignment.find(side) != std::string_view::npos; };
  float fromLeft = names("Left") ? 0 : names("Right") ? 1 : 0.5f;
  float fromTop = names("Upper") || names("Top") ? 0 : names("Lower") || names("Bottom") ? 1 : 0.5f;
  return {fromLeft, fromTop};
}

LayoutSize LayoutElement::SizeAlong(int32_t axis) const {
  return {Along(Min, axis), Along(Preferred, axis), Along(Flexible, axis)};
}

// ---- The layout step

struct LayoutRun {
  static inline std::vector<LayoutPart*> Parts;
  static inline int32_t Pass = 0;  // 0: no pass is running

  static void Add(LayoutPart& part) {
    if (part._index >= 0) return;
    part._index = int32_t(Parts.size());
    Parts.push_back(&part);
  }
  static void Remove(LayoutPart& part) {
    if (part._index < 0) return;
    Parts[size_t(part._index)] = Parts.back();
    Parts.back()->_index = part._index;
    Parts.pop_back();
    part._index = -1;
  }

  static void Settle() {
    if (Pass != 0) return;  // called from within a pass
    // If placing one part changes another, a further round follows. Parts that never agree continue in the next frame.
    constexpr int most = 4;
    for (int round = 0; round < most && AnyChanged(); ++round) Run();
    Pass = 0;
  }

 private:
  static inline int32_t _lastPass = 0;
  static void Begin() { Pass = _lastPass = _lastPass == INT32_MAX ? 1 : _lastPass + 1; }

  static bool AnyChanged() {
    Begin();
    bool hasChanged = false;
    for (size_t i = 0; i < Parts.size(); ++i) {
      Guard(*Parts[i], [&] { hasChanged |= Parts[i]->HasChanged(); });
    }
    return hasChanged;
  }

  static void Run() {
    std::vector<LayoutPart*> upwards = Upwards();
    for (int32_t axis : {0, 1}) {
      Begin();
      for (LayoutPart* part : upwards) Guard(*part, [&] { part->Measure(axis); });
      for (size_t i = upwards.size(); i-- > 0;) Guard(*upwards[i], [&] { upwards[i]->Place(axis); });
    }
  }

  template <class F>
  static void Guard(const LayoutPart& part, F pass) {
    if (part._index < 0 || !part.GetLife()->IsAlive()) return;  // an earlier pass may have disabled it
    FrameClock::Guard([&] { return "The layout of " + part.Owner().Name + " failed"; }, pass);
  }

  static std::vector<LayoutPart*> Upwards() {
    std::vector<std::pair<int32_t, LayoutPart*>> byDepth;
    for (LayoutPart* part : Parts) {
      int32_t depth = part->GoesFirst();
      for (Ref<SceneObject> above = part->Owner().Parent(); above; above = above->Parent()) depth += 2;
      byDepth.emplace_back(-depth, part);
    }
    std::ranges::sort(byDepth, {}, &std::pair<int32_t, LayoutPart*>::first);
    std::vector<LayoutPart*> parts;
    parts.reserve(byDepth.size());
    for (const auto& [depth, part] : byDepth) parts.push_back(part);
    return parts;
  }
};

static const FrameStep _layout(FrameStep::When::Layout, LayoutRun::Settle);
void LayoutNow() { LayoutRun::Settle(); }

LayoutPart::~LayoutPart() { LayoutRun::Remove(*this); }
void LayoutPart::HandleEnable() { LayoutRun::Add(*this); }
void LayoutPart::HandleDisable() { LayoutRun::Remove(*this); }

void LayoutPart::NotifyParent() const {
  Ref<SceneObject> above = Owner().Parent();
  Ref<LayoutGroup> group = above ? above->Find<LayoutGroup>() : nullptr;
  if (group) group->_mustCheckItems = true;
}

// ---- Measuring a rectangle

LayoutSize SizeOf(UiRect& rect, int32_t axis) { return SizeReader(rect).Read(axis); }

static constexpr uint32_t _disabled = UINT32_MAX;

LayoutSize SizeReader::Read(int32_t axis) {
  // Within a pass, the measured values don't change, so they are read once.
  const bool isMeasured = LayoutRun::Pass != 0 && std::exchange(_pass, LayoutRun::Pass) == LayoutRun::Pass;
  if (isMeasured) return _size[axis];
  const bool hasOthers = Collect();
  if (HasChanged() || hasOthers) {
    _size[0] = Calculate(0);
    _size[1] = Calculate(1);
  }
  return _size[axis];
}

bool SizeReader::Collect() {
  const UiRect& rect = *Rect;
  if (std::exchange(_companions, rect.CompanionCount()) == rect.CompanionCount()) return false;
  _parts.clear();
  for (Component* part : rect.Owner().Components()) {
    if (auto* sized = dynamic_cast<Sized*>(part)) {
      _parts.push_back({part, sized, dynamic_cast<LayoutElement*>(part) != nullptr});
    }
  }
  return true;
}

bool SizeReader::HasChanged() {
  bool hasChanged = false;
  for (Part& part : _parts) {
    uint32_t version = part.Owner && part.Owner->IsEnabled() ? part.Size->SizeVersion() : _disabled;
    hasChanged |= std::exchange(part.Version, version) != version || version == 0;
  }
  return hasChanged;
}

LayoutSize SizeReader::Calculate(int32_t axis) const {
  LayoutSize set{-1, -1, -1};
  LayoutSize measured;
  for (const Part& part : _parts) {
    if (part.Version == _disabled) continue;
    LayoutSize size = part.Size->SizeAlong(axis);
    LayoutSize& largest = part.IsElement ? set : measured;
    largest = {std::max(largest.Min, size.Min), std::max(largest.Preferred, size.Preferred),
               std::max(largest.Flexible, size.Flexible)};
  }
  auto choose = [](float first, float otherwise) { return first >= 0 ? first : otherwise; };
  float min = choose(set.Min, measured.Min);
  return {min, std::max(min, choose(set.Preferred, measured.Preferred)), choose(set.Flexible, measured.Flexible)};
}

// ---- Groups

void LayoutGroup::HandleEnable() {
  LayoutPart::HandleEnable();
  _isStale[0] = _isStale[1] = true;
}

void MarkLayout(UiRect& rect) {
  for (Ref<SceneObject> object = rect.Owner(); object; object = object->Parent()) {
    Ref<LayoutGroup> group = object->Find<LayoutGroup>();
    if (group) {
      group->_isStale[0] = group->_isStale[1] = true;
    } else if (object != Ref(rect.Owner())) {
      return;
    }
  }
}

bool LayoutGroup::HasChanged() {
  CheckItems();
  Vector2 size = GetRect().Size();
  return _isStale[0] || _isStale[1] || Differ(size.X, _placedIn.X) || Differ(size.Y, _placedIn.Y);
}

void LayoutGroup::Measure(int32_t axis) {
  if (_mustCheckItems) CheckItems();
  if (!_isStale[axis]) return;
  axis == 0 ? MeasureWidth() : MeasureHeight();
}

void LayoutGroup::Place(int32_t axis) {
  float size = Along(GetRect().Size(), axis);
  float& placedIn = axis == 0 ? _placedIn.X : _placedIn.Y;
  const bool isResized = Differ(size, placedIn);
  if (!_isStale[axis] && !isResized) return;
  placedIn = size;
  _isStale[axis] = false;
  if (axis == 0) {
    if (isResized) _isStale[1] = true;  // a grid has other rows now
    PlaceWidth();
  } else {
    PlaceHeight();
  }
}

void LayoutGroup::SetSizeAlong(int32_t axis, LayoutSize size) {
  if (std::exchange(_size[axis], size) == size) return;
  ++_sizeVersion;
  NotifyParent();
}

const std::vector<LayoutGroup::Item>& LayoutGroup::Items() {
  if (LayoutRun::Pass == 0) CheckItems();  // code has called a pass directly
  return _items;
}

void LayoutGroup::Collect() {
  size_t count = 0;
  const size_t before = std::exchange(_settings, Settings());
  bool isSame = _settings == before;
  for (SceneObject* child : Owner().Children()) {
    if (!child->IsActive()) continue;
    const UiRect* lastRect = count < _items.size() ? _items[count].Reader.Rect.Get() : nullptr;
    if (!lastRect || &lastRect->Owner() != child) {
      Ref<UiRect> rect = child->Find<UiRect>();
      const Ref<LayoutElement> element = child->Find<LayoutElement>();
      if (!rect || (element && element->IgnoresLayout)) continue;
      if (count == _items.size()) _items.emplace_back();
      _items[count] = {SizeReader(rect), {}};
      isSame = false;
    }
    ++count;
  }
  if (isSame && count == _items.size()) return;
  _items.resize(count);
  _isStale[0] = _isStale[1] = true;
}

void LayoutGroup::CheckItems() {
  _mustCheckItems = false;
  Collect();
  for (Item& item : _items) {
    for (int32_t axis : {0, 1}) {
      LayoutSize size = SizeOfItem(item, axis);
      if (size == item.Size[axis]) continue;
      item.Size[axis] = size;
      _isStale[axis] = true;
    }
  }
}

LayoutSize LayoutGroup::SizeOfItem(Item& item, int32_t axis) const { return item.Reader.Read(axis); }

template <class... T>
static size_t HashOf(const T&... fields) {
  size_t hash = 0;
  ((hash = hash * 1099511628211u ^ std::hash<T>()(fields)), ...);
  return hash;
}

size_t LayoutGroup::Settings() const {
  return HashOf(Padding.Left, Padding.Right, Padding.Top, Padding.Bottom, Spacing.X, Spacing.Y, Alignment);
}

float LayoutGroup::PaddingAlong(int32_t axis) const {
  return axis == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;
}

float LayoutGroup::StartOf(int32_t axis, float length) const {
  float spare = Along(GetRect().Size(), axis) - PaddingAlong(axis) - length;
  return (axis == 0 ? Padding.Left : Padding.Top) + spare * Along(AlignmentShare(Alignment), axis);
}

// Anchors the item to the group's upper left corner, so that it stays in place when the group grows.
void LayoutGroup::PlaceItem(const Item& item, int32_t axis, float start, float size) {
  UiRect& rect = item.Rect();
  if (axis == 0) {
    _mustCheckItems |= rect.SizeDelta.X != size;  // its text may wrap differently now
    rect.AnchorMin.X = rect.AnchorMax.X = 0;
    rect.SizeDelta.X = size;
    rect.AnchoredPosition.X = start + size * rect.Pivot.X;
  } else {
    rect.AnchorMin.Y = rect.AnchorMax.Y = 1;
    rect.SizeDelta.Y = size;
    rect.AnchoredPosition.Y = -start - size * (1 - rect.Pivot.Y);
  }
}

// ---- Rows and columns

size_t LineGroup::Settings() const {
  return HashOf(LayoutGroup::Settings(), IsVertical, ControlsWidth, ControlsHeight, ExpandsWidth, ExpandsHeight);
}

LayoutSize LineGroup::SizeOfItem(Item& item, int32_t axis) const {
  LayoutSize size;
  if (Controls(axis)) {
    size = item.Reader.Read(axis);
  } else {
    size.Min = size.Preferred = Along(item.Rect().Size(), axis);
  }
  if (axis == 0 ? ExpandsWidth : ExpandsHeight) size.Flexible = std::max(size.Flexible, 1.0f);
  return size;
}

void LineGroup::MeasureAlong(int32_t axis) {
  const std::vector<Item>& items = Items();
  const bool isInLine = IsInLine(axis);
  LayoutSize total;
  for (const Item& item : items) {
    const LayoutSize& size = item.Size[axis];
    if (isInLine) {
      total = {total.Min + size.Min, total.Preferred + size.Preferred, total.Flexible + size.Flexible};
    } else {
      total = {std::max(total.Min, size.Min), std::max(total.Preferred, size.Preferred),
               std::max(total.Flexible, size.Flexible)};
    }
  }
  float around = PaddingAlong(axis);
  if (isInLine && !items.empty()) around += SpacingAlong(axis) * float(items.size() - 1);
  SetSizeAlong(axis, {total.Min + around, total.Preferred + around, total.Flexible});
}

void LineGroup::PlaceAlong(int32_t axis) {
  const float inside = Along(GetRect().Size(), axis) - PaddingAlong(axis);
  const float align = Along(AlignmentShare(Alignment), axis);
  // An item whose size the group doesn't control is aligned within its share.
  auto place = [&](const Item& item, float start, float share) {
    float size = Controls(axis) ? share : Along(item.Rect().Size(), axis);
    PlaceItem(item, axis, start + (share - size) * align, size);
  };
  float start = StartOf(axis, inside);
  if (!IsInLine(axis)) {
    for (const Item& item : Items()) {
      const LayoutSize& size = item.Size[axis];
      float most = size.Flexible > 0 ? inside : size.Preferred;
      float share = std::clamp(inside, size.Min, std::max(size.Min, most));
      place(item, start + (inside - share) * align, share);
    }
    return;
  }
  // Each item gets between its minimum and its preferred size; remaining space goes to the flexible ones.
  const LayoutSize total = SizeAlong(axis);
  const float spare = inside + PaddingAlong(axis) - total.Preferred;
  const float range = total.Preferred - total.Min;
  const float comfort = range > 0 ? std::clamp((spare + range) / range, 0.0f, 1.0f) : 1;
  const float growth = spare > 0 && total.Flexible > 0 ? spare / total.Flexible : 0;
  if (spare > 0 && growth == 0) start += spare * align;
  for (const Item& item : Items()) {
    const LayoutSize& size = item.Size[axis];
    float share = Lerp(size.Min, size.Preferred, comfort) + size.Flexible * growth;
    place(item, start, share);
    start += share + SpacingAlong(axis);
  }
}

// ---- Grids

size_t GridGroup::Settings() const {
  return HashOf(LayoutGroup::Settings(), CellSize.X, CellSize.Y, Constraint, ConstraintCount, StartCorner);
}

float GridGroup::Length(int32_t axis, int32_t cells) const {
  return cells <= 0 ? 0 : float(cells) * (Along(CellSize, axis) + SpacingAlong(axis)) - SpacingAlong(axis);
}

int32_t GridGroup::Columns(int32_t count) const {
  const int32_t wanted = std::max(ConstraintCount, 1);
  if (Constraint == 1) return wanted;
  if (Constraint == 2) return std::max((count + wanted - 1) / wanted, 1);
  const float step = CellSize.X + Spacing.X;
  if (step <= 0) return std::max(count, 1);
  constexpr float rounding = 0.001f;
  float fitting = (GetRect().Size().X - PaddingAlong(0) + Spacing.X + rounding) / step;
  return fitting >= 1 ? int32_t(std::min(fitting, std::max(float(count), 1.0f))) : 1;  // invalid data may produce NaN
}

void GridGroup::MeasureWidth() {
  const auto count = int32_t(Items().size());
  const int32_t minimum = Constraint == 0 ? 1 : Columns(count);
  const int32_t preferred = Constraint == 0 ? int32_t(std::ceil(std::sqrt(float(count)))) : minimum;
  SetSizeAlong(0, {Length(0, minimum) + PaddingAlong(0), Length(0, preferred) + PaddingAlong(0), 0});
}

void GridGroup::MeasureHeight() {
  const auto count = int32_t(Items().size());
  const int32_t columns = Columns(count);
  float height = Length(1, (count + columns - 1) / columns) + PaddingAlong(1);
  SetSizeAlong(1, {height, height, 0});
}

void GridGroup::PlaceAlong(int32_t axis) {
  const std::vector<Item>& items = Items();
  const auto count = int32_t(items.size());
  const int32_t columns = Columns(count);
  const int32_t cells = axis == 0 ? std::min(columns, count) : (count + columns - 1) / columns;
  const bool isReversed = Along(AlignmentShare(StartCorner), axis) == 1;
  const float size = Along(CellSize, axis);
  const float start = StartOf(axis, Length(axis, cells));
  for (int32_t i = 0; i < count; ++i) {
    int32_t cell = axis == 0 ? i % columns : i / columns;
    if (isReversed) cell = cells - 1 - cell;
    PlaceItem(items[size_t(i)], axis, start + float(cell) * (size + SpacingAlong(axis)), size);
  }
}

// ---- Fitters

float SizeFitter::Wanted(int32_t axis) {
  if (!_reader.Rect) _reader = SizeReader(GetRect());
  return _reader.Read(axis).Preferred;
}

void SizeFitter::Fit(int32_t axis) {
  LayoutNow();
  GetRect().SetSize(axis, Wanted(axis));
}

bool SizeFitter::HasChanged() {
  Vector2 size = GetRect().Size();
  return (FitsWidth && Differ(size.X, Wanted(0))) || (FitsHeight && Differ(size.Y, Wanted(1)));
}

void SizeFitter::Measure(int32_t axis) {
  if (!(axis == 0 ? FitsWidth : FitsHeight)) return;
  float wanted = Wanted(axis);
  if (!Differ(Along(GetRect().Size(), axis), wanted)) return;
  GetRect().SetSize(axis, wanted);
  NotifyParent();
}

bool AspectFitter::HasChanged() {
  Vector2 size = GetRect().Size();
  return Ratio > 0 && (WidthLeads ? Differ(size.Y, size.X / Ratio) : Differ(size.X, size.Y * Ratio));
}

void AspectFitter::Measure(int32_t axis) {
  if (axis != int32_t(WidthLeads) || !HasChanged()) return;
  Vector2 size = GetRect().Size();
  GetRect().SetSize(axis, WidthLeads ? size.X / Ratio : size.Y * Ratio);
  NotifyParent();
}

}  // namespace Engine
