#include "source/Features/BattleView/Cameras/StageComponent.h"

#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StageComponent, BaseSceneComponent, _mainCamera, _defaultCameraReference, _stageIdentifier);

Engine::Ref<Engine::SceneObject> StageComponent::MirrorCameraReference() const {
  if (_stageIdentifier != EStage::Stage2) return _defaultCameraReference;
  const auto view = The<NewVadovFacade>()->VadovView.As<QuibVadovView>();
  const auto defender = view ? view->Objects->GetHelper(EHelper::Defender) : nullptr;
  return defender ? Engine::Ref(defender->Owner()) : nullptr;
}

}  // namespace Quib
