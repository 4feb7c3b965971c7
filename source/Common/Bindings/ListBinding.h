#pragma once

#include <string>
#include <vector>

#include "source/Common/Bindings/MethodInfoData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutGroup;
struct SizeFitter;
}  // namespace Engine

namespace Quib {

// Shows each element of a list with a copy of a template, a few in each frame, so that a long list doesn't block the
// screen. The copies are reused. The layout is enabled only while the list is being filled.
class ListBinding : public Binding {
 public:
  using Items = std::vector<Engine::Ref<Engine::SceneObject>>;
  Engine::Ref<Engine::SceneObject> ItemTemplate;
  Engine::Event<> OnShowElementsDone;

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleFrame() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;

  const Items& ItemsList() const { return _itemsList; }  // all copies that were made, destroyed ones too for a while
  const Items& GetActiveElements();
  void ShowElements();  // the items that still wait for their data
  void HideElements(bool destroy);
  void HideAndDisableFromPosition(int32_t position);
  void SetLayouts(bool enabled);

 private:
  void Restart();
  void FillNext();
  Engine::SceneObject& CreateItem();
  void FinishFill();

  Engine::Ref<Engine::LayoutGroup> _layoutGroup;
  Engine::Ref<Engine::SizeFitter> _sizeFitter;
  int32_t _maxItemsPerFrame = 12;  // 0: all
  int32_t _frameDelay = 1;         // frames between a value and its first item
  int32_t _startingIndex = 0;      // the elements before it are not shown
  bool _callShowElementsOnEnable = false;
  bool _alwaysDestroyOnDisable = false;
  bool _destroyListWhenSetNull = false;
  bool _keepObjectsEnabled = false;  // hidden items stay enabled
  std::string _onChangeDataDone;     // an operation of a view model above, for the end of each fill

  Items _itemsList, _activeElementsList;
  std::vector<Engine::Any> _dataSource;  // until all elements are shown
  size_t _index = 0;                     // of the next element
  int32_t _fillCount = 0;                // changes when a fill starts or is stopped; any older fill then ends
  int32_t _currFrameDelay = 0;
  bool _isTemplateObject = false;  // the template is a child of the binding's object
  std::optional<MethodInfoData> _methodInfo;
  DESCRIBED(ListBinding)
};

}  // namespace Quib
