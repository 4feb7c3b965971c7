#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Base of what shows a small wheel while its content is on the way. The wheel is loaded when it is first to show, and
// then comes only if it is still wanted.
class BaseLoadingWheelBinding : public Binding {
 public:
  virtual Engine::Vector3 LoadingWheelLocalScale() const { return {1, 1, 1}; }
  virtual void OnLoadingWheelInstantiated() {}

  void LoadingWheelSetActive(bool active);
  void AddDisableLoadingWheelComponent();  // the wheel hides itself when the picture is there

 protected:
  bool _isLoading = false;  // the wheel is wanted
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
