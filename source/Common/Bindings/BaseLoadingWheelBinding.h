#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// The base of bindings that show a small wheel while their content is loaded. The wheel itself is loaded on first use,
// and appears only if it is still needed then.
class BaseLoadingWheelBinding : public Binding {
 public:
  virtual Engine::Vector3 LoadingWheelLocalScale() const { return {1, 1, 1}; }
  virtual void OnLoadingWheelInstantiated() {}

  void LoadingWheelSetActive(bool active);
  void AddDisableLoadingWheelComponent();  // the wheel hides itself when there is a picture

 protected:
  bool _isLoading = false;  // the wheel is needed
  std::vector<Engine::Ref<Engine::Component>> _componentsToHideWithLoadingWheel;

 private:
  void CheckLoadingWheel(Engine::Ref<Engine::SceneObject> wheelTemplate);

  std::string _loadingWheelTemplateName = "LoadingWheelSmall";
  std::vector<Engine::Ref<Engine::SceneObject>> _gameObjsListHideWithLoadingWheel, _gameObjsListShowWithLoadingWheel;
  Engine::Ref<Engine::SceneObject> _cachedLoadingWheel;
  bool _isWheelRequested = false;
  DESCRIBED(BaseLoadingWheelBinding)
};

}  // namespace Quib
