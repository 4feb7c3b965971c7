#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/ListItem.h"
#include "source/Common/Bindings/ListValue.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/CollectionExtensions.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"

namespace Quib {

DESCRIBE(RecyclerListBinding, Binding, _scrollRect, _elementTemplate, _currentElementTemplateIndex,
         _elementTemplateArray, _contentRectTransform, _elementParentRectTransform, _layoutType, _scrollDirection,
         _horizontalAlignment, _verticalAlignment, _padding, _paddingMultiplier, _smoothScrolling,
         _showElementNormalizedCenterPositions, _autoSpreadSpacing, _minimumSpacing, _spacing, _childAlignment,
         _constraint, _constraintCount, _offset, _extraObjects, _centralizeLastLine, _listMinimumSize);

static Engine::Padding operator+(const Engine::Padding& a, const Engine::Padding& b) {
  return {a.Left + b.Left, a.Right + b.Right, a.Top + b.Top, a.Bottom + b.Bottom};
}

// ---- A new value

void RecyclerListBinding::SetValue(const Engine::Any& data) {
  if (_isShowing) {
    _nextValue = data;
    return;
  }
  if (data.IsNone() || !ReadValue(data)) return;
  _totalPadding = _padding + _extraPadding;
  if (!_elements.IsNone() && IsComplete()) Fill();
}

void RecyclerListBinding::Fill() {
  StopListening();
  InitializeDependencies();
  const int32_t necessary = GetNecessaryPoolCount();
  _isRecycling = GetElementsCount() >= necessary;
  _cyclicPool->UpdatePoolLength(std::min(GetElementsCount(), necessary));
  UpdateContentSize();
  ApplyBehavior();
  _wasDisabled = false;
  ListenToScrolling();
  LoadElementsFromIndex(GetRelativeIndexByNormalizedPosition(GetNormalizedPosition()));
}

bool RecyclerListBinding::ReadValue(const Engine::Any& data) {
  _currentBehavior = ERecyclerListBehavior::Reset;
  _targetIndex = 0;
  const auto readItem = [this](const Engine::Any& context, int32_t index) {
    if (!SelectTemplate(index)) return false;
    if (!ReadElements(context)) _elements = {};
    return true;
  };
  if (const auto* item = data.As<BindingTemplateItem<Engine::Any>>()) return readItem(item->Context, item->Index);
  if (const auto* item = data.As<BindingTemplateItem<std::shared_ptr<RecyclerContext>>>()) {
    return readItem(item->Context, item->Index);
  }
  ReadElements(data);
  return true;
}

bool RecyclerListBinding::ReadElements(const Engine::Any& data) {
  if (const auto* context = data.As<RecyclerContext>()) {
    _elements = context->Elements;
    _targetIndex = context->TargetIndex;
    _currentBehavior = context->Behavior;
    _extraPadding = context->ExtraPadding;
    _deltaCenterPosition = context->DeltaCenterPosition;
    return true;
  }
  if (IsList(data)) _elements = data;
  return IsList(data);
}

bool RecyclerListBinding::SelectTemplate(int32_t index) {
  if (!CollectionExtensions::ContainsIndex(_elementTemplateArray, index)) return false;
  if (std::exchange(_currentElementTemplateIndex, index) != index) _cyclicPool.reset();
  return true;
}

Engine::Ref<ViewModel> RecyclerListBinding::CurrentTemplate() const {
  if (_elementTemplate) return _elementTemplate;
  Engine::Ref<ViewModel> chosen;
  CollectionExtensions::TryGetValueFromList(_elementTemplateArray, _currentElementTemplateIndex, chosen);
  return chosen;
}

bool RecyclerListBinding::IsComplete() const {
  if (_scrollRect && CurrentTemplate()) return true;
  QuibDebug::LogErrorFormat("The list {0} has no {1}", Owner().Name, _scrollRect ? "element template" : "scroll view");
  return false;
}

void RecyclerListBinding::InitializeDependencies() {
  const Engine::Ref<ViewModel> elementTemplate = CurrentTemplate();
  if (GetElementsCount() > 0) elementTemplate->Owner().SetActive(true);
  _scrollRectTransform = _scrollRect->GetRect();
  _templateRectTransform = elementTemplate->Owner().Find<Engine::UiRect>();
  if (!_contentRectTransform) _contentRectTransform = elementTemplate->Owner().Parent()->Find<Engine::UiRect>();
  if (!_elementParentRectTransform) _elementParentRectTransform = _contentRectTransform;
  if (!_cyclicPool) _cyclicPool.emplace(*elementTemplate, _elementParentRectTransform->Owner());
  // How many elements fit side by side depends on the content's width.
  const int32_t across = IsVertical() ? 0 : 1;
  _filledView = _scrollRectTransform->Size();
  _contentRectTransform->SetSize(across, across == 0 ? _filledView.X : _filledView.Y);
  TryUpdateGridAutoSpreadSpacing();
}

void RecyclerListBinding::ApplyBehavior() {
  switch (_currentBehavior) {
    case ERecyclerListBehavior::Reset:
      ResetScrolling();
      CentralizeAtIndex(0, false);
      break;
    case ERecyclerListBehavior::CenterAtTarget:
    case ERecyclerListBehavior::CenterAtTargetSmooth:
      ResetScrolling();
      CentralizeAtIndex(_targetIndex, _currentBehavior == ERecyclerListBehavior::CenterAtTargetSmooth);
      break;
    case ERecyclerListBehavior::KeepPositionOnUpdate:
      if (_wasDisabled) ResetScrolling();
      break;
    case ERecyclerListBehavior::KeepPositionOnUpdateAndDisable:
      break;
  }
}

// ---- Its life

static constexpr auto _scrolled =
    static_cast<void (RecyclerListBinding::*)(Engine::Vector2)>(&RecyclerListBinding::OnUpdate);

void RecyclerListBinding::StopListening() {
  if (_scrollRect) _scrollRect->Changed.Remove(Engine::Bind<_scrolled>(this));
}

void RecyclerListBinding::ListenToScrolling() {
  StopListening();
  if (_isRecycling) _scrollRect->Changed.Add(Engine::Bind<_scrolled>(this));
}

void RecyclerListBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  SyncScrollRectOrientation();
}

void RecyclerListBinding::HandleEnable() {
  Binding::HandleEnable();
  ListenToScrolling();
}

void RecyclerListBinding::HandleDisable() {
  Binding::HandleDisable();
  _wasDisabled = true;
  StopListening();
}

void RecyclerListBinding::HandleDestruction() {
  Binding::HandleDestruction();
  _cyclicPool.reset();
}

void RecyclerListBinding::SyncScrollRectOrientation() {
  if (!_scrollRect) return;
  _scrollRect->IsHorizontal = !IsVertical();
  _scrollRect->IsVertical = IsVertical();
}

// ---- Sizes

Engine::Vector2 RecyclerListBinding::CellSize() const {
  const Engine::Vector2 size = _templateRectTransform->Size() + _spacing;
  // Otherwise a template without a size would be copied thousands of times.
  return {std::max(size.X, 1.0f), std::max(size.Y, 1.0f)};
}

// A row or column has about twice as many elements as can be seen, a grid some 1.25 times as many.
int32_t RecyclerListBinding::GetNecessaryPoolCount() const {
  const Engine::Vector2 view = _scrollRectTransform->Size();
  const Engine::Vector2 cell = CellSize();
  const Engine::Vector2 visible{view.X / cell.X, view.Y / cell.Y};
  const auto around = [](float count) { return int32_t(std::ceil(count)) + int32_t(std::floor(count)); };
  if (_layoutType != ELayoutType::Grid) {
    // Elements as long as the view show parts of two, and the one in the middle needs a neighbour on either side.
    return std::max(around(_layoutType == ELayoutType::Vertical ? visible.Y : visible.X), 3);
  }
  const int32_t all = around(std::ceil(visible.X) * std::ceil(visible.Y) * 0.625f + float(_extraObjects));
  // In a low grid these don't reach the lines of which only a part shows.
  return std::max(all, int32_t(std::ceil(Along(visible) + 2)) * ElementsPerLine());
}

int32_t RecyclerListBinding::ElementsPerLine() const {
  if (_layoutType != ELayoutType::Grid) return 1;
  if (_constraint != EConstraint::Flexible) return std::max(_constraintCount, 1);
  return IsVertical() ? Columns() : std::max(int32_t(_contentRectTransform->Size().Y / CellSize().Y), 1);
}

int32_t RecyclerListBinding::Columns() const {
  const bool isFixed = _constraint == EConstraint::FixedColumnCount;
  return std::max(isFixed ? _constraintCount : int32_t(_contentRectTransform->Size().X / CellSize().X), 1);
}

void RecyclerListBinding::TryUpdateGridAutoSpreadSpacing() {
  if (!_autoSpreadSpacing || !IsVertical()) return;
  const float content = _contentRectTransform->Size().X;
  const float least = _minimumSpacing.X;
  const float cell = std::max(_templateRectTransform->Size().X + least, 1.0f);
  const float count = std::floor(content / cell);
  const float gap = (least * count + content - cell * count) / (count + 1);
  const float missing = std::max(least - gap, 0.0f);
  _spacing.X = _spacing.Y = std::ceil(gap - missing);
  const float edge = std::floor(gap + missing);
  _totalPadding = _extraPadding + Engine::Padding{std::trunc(edge * _paddingMultiplier.left),
                                                  std::trunc(edge * _paddingMultiplier.right),
                                                  std::trunc(edge * _paddingMultiplier.top),
                                                  std::trunc(edge * _paddingMultiplier.bottom)};
}

int32_t RecyclerListBinding::LineCount() const {
  const int32_t perLine = ElementsPerLine();
  return (GetElementsCount() + perLine - 1) / perLine + (_layoutType == ELayoutType::Grid ? _offset : 0);
}

void RecyclerListBinding::UpdateContentSize() {
  const int32_t lines = LineCount();
  const float padding =
      IsVertical() ? _totalPadding.Top + _totalPadding.Bottom : _totalPadding.Left + _totalPadding.Right;
  const float length =
      Along(_templateRectTransform->Size()) * float(lines) + Along(_spacing) * float(std::max(lines - 1, 0)) + padding;
  const float least = _listMinimumSize == MinSize::Rect ? Along(_scrollRectTransform->Size()) : 0;
  _contentRectTransform->SetSize(IsVertical() ? 1 : 0, std::max(length, least));
}

// ---- Places

Engine::Vector2 RecyclerListBinding::GetLocalPositionByElementIndex(int32_t index) const {
  if (_layoutType == ELayoutType::Grid) return GetElementPlacementInGrid(index);
  const bool isRow = _layoutType == ELayoutType::Horizontal;
  const Engine::Vector2 corner = isRow ? GetElementPlacementHorizontally(index) : GetElementPlacementVertically(index);
  const Engine::Rect content = _contentRectTransform->Local();
  const Engine::Vector2 size = _templateRectTransform->Size();
  const Engine::Vector2 pivot = _templateRectTransform->Pivot;
  return {content.X + corner.X + pivot.X * size.X, content.Y + content.Height - corner.Y - (1 - pivot.Y) * size.Y};
}

Engine::Vector2 RecyclerListBinding::GetElementPlacementHorizontally(int32_t index) const {
  const float start = std::clamp(float(index) * CellSize().X, 0.0f, _contentRectTransform->Size().X);
  const float free = _scrollRectTransform->Size().Y - _templateRectTransform->Size().Y;
  const float share = (float(_horizontalAlignment) + 1) / 2;
  return {start + _totalPadding.Left, Engine::LerpUnclamped(_totalPadding.Top, free - _totalPadding.Bottom, share)};
}

Engine::Vector2 RecyclerListBinding::GetElementPlacementVertically(int32_t index) const {
  const float start = std::clamp(float(index) * CellSize().Y, 0.0f, _contentRectTransform->Size().Y);
  const float free = _scrollRectTransform->Size().X - _templateRectTransform->Size().X;
  const float share = (float(_verticalAlignment) + 1) / 2;
  return {Engine::LerpUnclamped(_totalPadding.Left, free - _totalPadding.Right, share), start + _totalPadding.Top};
}

// Returns the position of the element's middle, which must also be its pivot.
Engine::Vector2 RecyclerListBinding::GetElementPlacementInGrid(int32_t index) const {
  const Engine::Rect content = _contentRectTransform->Local();
  const Engine::Vector2 size = _templateRectTransform->Size();
  const Engine::Vector2 cell = CellSize();
  const bool fillsColumns = _constraint == EConstraint::FixedRowCount;
  const int32_t count = fillsColumns ? std::max(_constraintCount, 1) : Columns();
  Engine::Vector2 at{float(index % count), float(index / count)};  // in cells, from the corner in which it begins
  if (fillsColumns) std::swap(at.X, at.Y);
  at.X += GetIncrementToCentralizeElementAtLastLine(index);
  const Engine::Padding& padding = _totalPadding;
  Engine::Vector2 place;
  switch (_childAlignment) {
    case EChildAlignment::UpperLeft:
    case EChildAlignment::LowerLeft:
      place.X = content.X + size.X / 2 + at.X * cell.X + padding.Left;
      break;
    case EChildAlignment::UpperCenter:
    case EChildAlignment::LowerCenter: {
      const bool isFixed = _constraint == EConstraint::FixedColumnCount;
      const float width = isFixed ? float(count) * cell.X - _spacing.X : 0;
      place.X = content.X + (content.Width - width + size.X) / 2 + at.X * cell.X + (padding.Left - padding.Right) / 2;
      break;
    }
    case EChildAlignment::UpperRight:
    case EChildAlignment::LowerRight:
      place.X = content.X + content.Width - size.X / 2 - at.X * cell.X - padding.Right;
      break;
  }
  const bool isFromTop = _childAlignment <= EChildAlignment::UpperRight;
  place.Y = isFromTop ? content.Y + content.Height - size.Y / 2 - at.Y * cell.Y - padding.Top
                      : content.Y + size.Y / 2 + at.Y * cell.Y + padding.Bottom;
  return place;
}

float RecyclerListBinding::GetIncrementToCentralizeElementAtLastLine(int32_t index) const {
  if (!_centralizeLastLine || _constraint != EConstraint::FixedColumnCount) return 0;
  const int32_t left = GetElementsCount() % Columns();
  return index < GetElementsCount() - left ? 0 : float(Columns() - left) / 2;
}

// ---- The window

float RecyclerListBinding::GetNormalizedPosition() const {
  const Engine::Vector2 place = _scrollRect->Place();
  return IsVertical() ? 1 - place.Y : place.X;
}

void RecyclerListBinding::ResetScrolling() {
  _currentRelativeIndex = 0;
  _scrollRect->SetPlace({0, 1});
}

// Indices are counted as if the elements filled the whole content, its padding too.
double RecyclerListBinding::GetIndexAtCenter(float normalizedPosition) const {
  const double content = std::max(Along(_contentRectTransform->Size()), 1.0f);  // an empty list may have no length
  const double halfView = Along(_scrollRectTransform->Size()) / 2;
  const double first = (halfView - (IsVertical() ? _totalPadding.Top : _totalPadding.Left)) / content;
  const double last = 1 - (halfView - (IsVertical() ? _totalPadding.Bottom : _totalPadding.Right)) / content;
  const double position = std::fmin(std::fmax(normalizedPosition, 0), 1);  // no number counts as the start
  const double center = first + position * (last - first);
  return center * LineCount() * ElementsPerLine() - 1 / Along(CellSize());
}

int32_t RecyclerListBinding::GetRelativeIndexByNormalizedPosition(float normalizedPosition) const {
  const int32_t length = _cyclicPool->Length();
  const int32_t first = int32_t(GetIndexAtCenter(normalizedPosition)) - length / 2;
  return std::clamp(first, 0, std::max(GetElementsCount() - length, 0));
}

int32_t RecyclerListBinding::GetCurrentAbsoluteIndex() const {
  const bool isReady = !_elements.IsNone() && _scrollRectTransform && _contentRectTransform && _templateRectTransform;
  return isReady ? int32_t(GetIndexAtCenter(GetNormalizedPosition())) : 0;
}

void RecyclerListBinding::OnUpdate(Engine::Vector2) {
  if (!_elements.IsNone()) OnUpdate(GetNormalizedPosition());
}

void RecyclerListBinding::OnUpdate(float normalizedPosition) {
  if (GetElementsCount() == 0 || !_cyclicPool) return;
  if (_isShowing) {
    _nextPosition = normalizedPosition;
    return;
  }
  const int32_t index = GetRelativeIndexByNormalizedPosition(normalizedPosition);
  if (index != _currentRelativeIndex) LoadOrUpdateElements(index);
}

Engine::Finally RecyclerListBinding::StartShowing() {
  _isShowing = true;
  return Engine::Finally(Engine::Bind(this, [this] {
    _isShowing = false;
    const Engine::Any value = std::exchange(_nextValue, {});
    const std::optional<float> position = std::exchange(_nextPosition, {});
    if (!value.IsNone()) {
      SetValue(value);
    } else if (position) {
      OnUpdate(*position);
    }
  }));
}

void RecyclerListBinding::LoadOrUpdateElements(int32_t index) {
  const int32_t length = _cyclicPool->Length();
  if (std::abs(index - _currentRelativeIndex) >= length) {
    LoadElementsFromIndex(index);
    return;
  }
  const Engine::Finally end = StartShowing();
  const int32_t before = std::exchange(_currentRelativeIndex, index);
  if (index > before) {
    for (int32_t i = before; i < index; ++i) UpdateElement(_cyclicPool->GetNext(), i + length);
  } else {
    for (int32_t i = before - 1; i >= index; --i) UpdateElement(_cyclicPool->GetPrevious(), i);
  }
}

void RecyclerListBinding::LoadElementsFromIndex(int32_t index) {
  const Engine::Finally end = StartShowing();
  _currentRelativeIndex = index;
  for (int32_t i = 0; i < _cyclicPool->Length(); ++i) {
    ViewModel& element = _cyclicPool->GetNext();
    element.Owner().SetActive(true);
    ShowElement(element, index + i);
  }
}

void RecyclerListBinding::UpdateElement(ViewModel& element, int32_t index) {
  NotifyItem(element, &ViewModel::OnHide);
  ShowElement(element, index);
}

void RecyclerListBinding::ShowElement(ViewModel& element, int32_t index) {
  const Engine::Vector2 place = GetLocalPositionByElementIndex(index);
  element.Owner().SetLocalPosition({place.X, place.Y, 0});
  if (index >= GetElementsCount()) return;  // the screen has shortened its list, but not reported it yet
  NotifyItem(element, &ViewModel::UpdateIfDirty, _elements[size_t(index)]);
}

// ---- Bringing an element to the middle

void RecyclerListBinding::CentralizeAtIndex(int32_t index, bool smooth, int32_t rowsOrColumnsBefore) {
  if (_elements.IsNone() || !_templateRectTransform) return;
  const int32_t wanted = index - rowsOrColumnsBefore * ElementsPerLine();
  CentralizeAtIndex(std::clamp(wanted, 0, std::max(GetElementsCount() - 1, 0)), smooth);
}

void RecyclerListBinding::CentralizeAtIndex(int32_t index, bool smooth) {
  if (_elements.IsNone() || !_templateRectTransform) return;
  const Engine::Vector2 element = GetLocalPositionByElementIndex(std::clamp(index, 0, GetElementsCount()));
  const float toCenter = Along(_templateRectTransform->Size()) * (0.5f - Along(_templateRectTransform->Pivot));
  const float center = Along(_scrollRectTransform->Size()) * (0.5f - Along(_contentRectTransform->Pivot));
  _scrollToPosition = Along(_deltaCenterPosition) + center - Along(element) - toCenter;
  _scrollRect->Stop();
  _autoMoveScroll = smooth;
  if (smooth) return;
  Along(_contentRectTransform->AnchoredPosition) = _scrollToPosition;
  LimitPlace();
}

void RecyclerListBinding::LimitPlace() {
  const Engine::Vector2 place = _scrollRect->Place();
  _scrollRect->SetPlace({std::clamp(place.X, 0.0f, 1.0f), std::clamp(place.Y, 0.0f, 1.0f)});
}

// The player may rotate the device, or resize the game's window. Then other elements are visible.
void RecyclerListBinding::FollowView() {
  if (!_cyclicPool || _elements.IsNone() || _scrollRectTransform->Size() == _filledView) return;
  _currentBehavior = ERecyclerListBehavior::KeepPositionOnUpdateAndDisable;
  Fill();
}

void RecyclerListBinding::HandleLateFrame() {
  FollowView();
  if (!_autoMoveScroll || Engine::Time::Delta() <= 0) return;
  const float place = Along(_scrollRect->Place());
  float& position = Along(_contentRectTransform->AnchoredPosition);
  position = Engine::SmoothDamp(position, _scrollToPosition, _scrollVelocity, _smoothScrolling, Engine::Time::Delta());
  const bool isThere = std::abs(position - _scrollToPosition) <= MAX_DISTANCE_ERROR_TO_DISABLE_AUTO_SCROLL;
  const bool isAtEnd = _checkLimits && (_scrollVelocity > 0 ? place <= 0 : _scrollVelocity < 0 && place >= 1);
  _autoMoveScroll = _checkLimits = !isThere && !isAtEnd;
  LimitPlace();
}

}  // namespace Quib
