#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct LayoutGroup;
struct SizeFitter;
}  // namespace Engine

namespace Quib {

// Shows the elements of a list with view models that the scene already contains, one after the other. The layout is
// enabled only while the list is being filled.
class ViewModelListBinding : public ObservedBinding<> {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void CheckAndSetupBinding() override;
  void SetValue(const Engine::Any& value) override;

  void SetLayouts(bool enabled);
  void StartLoadWithDelayCR();
  void StopCoroutinesAndHideAllViewModels();
  void OnHideEvent();

 private:
  Engine::Routine LoadWithDelay();
  Engine::Ref<ViewModel> ItemAt(size_t index);  // null: there are no more

  Engine::Ref<Engine::LayoutGroup> _layoutGroup;
  Engine::Ref<Engine::SizeFitter> _sizeFitter;
  std::vector<Engine::Ref<ViewModel>> _viewModelList;
  bool _keepObjectsEnabled = false;  // hidden items stay enabled
  float _loadingItemDelay = 0;       // seconds before each item
  bool _setOnlyEnabled = false;      // a value that comes while it is inactive waits
  bool _expandListOnDemand = false;  // with copies of the first one
  Engine::Any _valWhenEnabled;       // the latest one that waits
  std::vector<Engine::Any> _bindingsData;
  Engine::RoutineHandle _delayedCr;
  int32_t _fillCount = 0;  // changes when a fill starts or is stopped; any older fill then ends
  bool _showingItems = false;
  DESCRIBED(ViewModelListBinding)
};

}  // namespace Quib
