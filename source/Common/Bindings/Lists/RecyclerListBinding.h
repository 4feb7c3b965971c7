#pragma once

#include <optional>
#include <vector>

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Bindings/Lists/RecyclerCyclicPool.h"
#include "source/Common/Util/RectOffsetFloat.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

// Shows a list of any length in a scroll view with a few view models, in a row, a column or a grid. View models that
// leave the window on one side move to the other side, and get other data. The cost of a frame depends on how far it
// scrolls, never on the length of the list.
//
// Takes a list, a RecyclerContext, or a BindingTemplateItem with one of them. All elements have the template's size.
class RecyclerListBinding : public Binding {
 public:
  NESTED_ENUM(ELayoutType, Horizontal = 0, Vertical = 1, Grid = 2)
  NESTED_ENUM(EDirection, Horizontal = 0, Vertical = 1)
  NESTED_ENUM(EHAlignment, Top = -1, Center = 0, Bottom = 1)  // of a row, across it
  NESTED_ENUM(EVAlignment, Left = -1, Center = 0, Right = 1)  // of a column, across it
  NESTED_ENUM(EChildAlignment, UpperLeft = 0, UpperCenter = 1, UpperRight = 2, LowerLeft = 3, LowerCenter = 4,
              LowerRight = 5)
  NESTED_ENUM(EConstraint, Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2)
  NESTED_ENUM(MinSize, Rect = 0, Content = 1)

  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleLateFrame() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& data) override;

  void CentralizeAtIndex(int32_t index, bool smooth);
  // With rowsOrColumnsBefore, the line that many lines before the element is centred instead.
  void CentralizeAtIndex(int32_t index, bool smooth, int32_t rowsOrColumnsBefore);
  void OnUpdate(float normalizedPosition);  // shows the window there: 0 at the start of the list, 1 at its end
  void OnUpdate(Engine::Vector2 delta);     // the scroll view has moved
  float GetNormalizedPosition() const;
  int32_t GetCurrentAbsoluteIndex() const;  // of the element in the middle of the view
  void ResetScrolling();
  void SyncScrollRectOrientation();
  int32_t GetElementsCount() const { return int32_t(_elements.Count()); }
  Engine::Ref<Engine::UiRect> GetContentRectTransform() const { return _contentRectTransform; }

 private:
  static constexpr float MAX_DISTANCE_ERROR_TO_DISABLE_AUTO_SCROLL = 1;

  // ---- A new value
  bool ReadValue(const Engine::Any& data);
  bool ReadElements(const Engine::Any& data);
  bool SelectTemplate(int32_t index);
  Engine::Ref<ViewModel> CurrentTemplate() const;
  bool IsComplete() const;
  void Fill();
  void FollowView();
  void InitializeDependencies();
  void ApplyBehavior();
  void ListenToScrolling();
  void StopListening();

  // ---- Sizes
  bool IsVertical() const { return _scrollDirection == EDirection::Vertical; }
  float Along(const Engine::Vector2& v) const { return IsVertical() ? v.Y : v.X; }
  float& Along(Engine::Vector2& v) const { return IsVertical() ? v.Y : v.X; }
  Engine::Vector2 CellSize() const;  // of an element with the gap behind it
  int32_t GetNecessaryPoolCount() const;
  int32_t ElementsPerLine() const;  // across the direction in which it scrolls
  int32_t LineCount() const;        // empty ones at the end too
  int32_t Columns() const;          // of a grid that fills its rows first
  void TryUpdateGridAutoSpreadSpacing();
  void UpdateContentSize();

  // ---- Places
  Engine::Vector2 GetLocalPositionByElementIndex(int32_t index) const;   // of its pivot, from that of the content
  Engine::Vector2 GetElementPlacementHorizontally(int32_t index) const;  // right and down, from corner to corner
  Engine::Vector2 GetElementPlacementVertically(int32_t index) const;
  Engine::Vector2 GetElementPlacementInGrid(int32_t index) const;
  float GetIncrementToCentralizeElementAtLastLine(int32_t index) const;  // in cells

  // ---- The window
  double GetIndexAtCenter(float normalizedPosition) const;
  int32_t GetRelativeIndexByNormalizedPosition(float normalizedPosition) const;
  // Elements may set another list, or scroll this one, while they get their data. That is postponed until the result is
  // destroyed.
  Engine::Finally StartShowing();
  void LoadElementsFromIndex(int32_t index);
  void LoadOrUpdateElements(int32_t index);
  void UpdateElement(ViewModel& element, int32_t index);
  void ShowElement(ViewModel& element, int32_t index);
  void LimitPlace();

  Engine::Ref<Engine::ScrollView> _scrollRect;
  Engine::Ref<ViewModel> _elementTemplate;  // null: a template of the array, by the index that comes with the value
  int32_t _currentElementTemplateIndex = 0;
  std::vector<Engine::Ref<ViewModel>> _elementTemplateArray;
  Engine::Ref<Engine::UiRect> _contentRectTransform;        // null: the template's parent
  Engine::Ref<Engine::UiRect> _elementParentRectTransform;  // null: the content
  ELayoutType _layoutType = ELayoutType::Horizontal;
  EDirection _scrollDirection = EDirection::Horizontal;
  EHAlignment _horizontalAlignment = EHAlignment::Center;
  EVAlignment _verticalAlignment = EVAlignment::Center;
  Engine::Padding _padding;
  RectOffsetFloat _paddingMultiplier = RectOffsetFloat::One();  // with _autoSpreadSpacing
  float _smoothScrolling = 0.2f;                                // seconds
  bool _showElementNormalizedCenterPositions = false;           // in authoring tools
  bool _autoSpreadSpacing = false;                              // fills the width of the content with even gaps
  Engine::Vector2 _minimumSpacing;
  Engine::Vector2 _spacing;
  EChildAlignment _childAlignment = EChildAlignment::UpperLeft;  // the corner in which a grid begins
  EConstraint _constraint = EConstraint::Flexible;
  int32_t _constraintCount = 1;
  int32_t _offset = 0;        // empty lines at the end of a grid
  int32_t _extraObjects = 0;  // more view models for a grid
  bool _centralizeLastLine = false;
  MinSize _listMinimumSize = MinSize::Rect;  // the content is at least as long as the view, or as its elements need

  Engine::Ref<Engine::UiRect> _scrollRectTransform, _templateRectTransform;
  Engine::Vector2 _filledView;  // the view's size when the list was last laid out
  std::optional<RecyclerCyclicPool> _cyclicPool;
  Engine::Any _elements;
  int32_t _currentRelativeIndex = 0;  // of the window's first element
  int32_t _targetIndex = 0;
  ERecyclerListBehavior _currentBehavior = ERecyclerListBehavior::Reset;
  Engine::Padding _extraPadding, _totalPadding;
  Engine::Vector2 _deltaCenterPosition;
  bool _isRecycling = false;  // otherwise every element has its own view model
  bool _wasDisabled = false;  // since the last value
  bool _isShowing = false;
  Engine::Any _nextValue;
  std::optional<float> _nextPosition;

  bool _autoMoveScroll = false;  // glides to an element
  float _scrollToPosition = 0, _scrollVelocity = 0;
  bool _checkLimits = false;  // from the second frame of a glide on it may end at an end of the list
  DESCRIBED(RecyclerListBinding)
};

}  // namespace Quib
