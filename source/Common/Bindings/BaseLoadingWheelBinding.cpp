#include "source/Common/Bindings/BaseLoadingWheelBinding.h"

#include "engine/assets/Resources.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Components/DisableLoadingWheel.h"

namespace Quib {

DESCRIBE(BaseLoadingWheelBinding, Binding, _loadingWheelTemplateName, _gameObjsListHideWithLoadingWheel,
         _gameObjsListShowWithLoadingWheel, _componentsToHideWithLoadingWheel);

void BaseLoadingWheelBinding::LoadingWheelSetActive(bool active) {
  _isLoading = active;
  if (!GetLife()->IsAlive()) return;
  if (active && !_cachedLoadingWheel) {  // the rest follows once it is loaded
    if (std::exchange(_isWheelRequested, true)) return;
    Engine::Resources::LoadAsync<Engine::SceneObject>(_loadingWheelTemplateName)
        .WhenDone(Engine::Bind<&BaseLoadingWheelBinding::CheckLoadingWheel>(this));
    return;
  }
  if (_cachedLoadingWheel) _cachedLoadingWheel->SetActive(active);
  for (const auto& object : _gameObjsListHideWithLoadingWheel) {
    if (object) object->SetActive(!active);
  }
  for (const auto& component : _componentsToHideWithLoadingWheel) {
    if (component) component->SetEnabled(!active);
  }
  for (const auto& object : _gameObjsListShowWithLoadingWheel) {
    if (object) object->SetActive(active);
  }
}

void BaseLoadingWheelBinding::CheckLoadingWheel(Engine::Ref<Engine::SceneObject> wheelTemplate) {
  if (!wheelTemplate) return;
  _isWheelRequested = false;
  _cachedLoadingWheel = Engine::Copy(wheelTemplate, Owner());
  _cachedLoadingWheel->SetLocalPosition({});
  _cachedLoadingWheel->SetLocalScale(LoadingWheelLocalScale());
  if (auto rect = _cachedLoadingWheel->Find<Engine::UiRect>()) rect->AnchoredPosition = {};
  OnLoadingWheelInstantiated();
  LoadingWheelSetActive(_isLoading && IsActiveAndEnabled());
}

void BaseLoadingWheelBinding::AddDisableLoadingWheelComponent() {
  if (_cachedLoadingWheel) _cachedLoadingWheel->Require<DisableLoadingWheel>();
}

}  // namespace Quib
