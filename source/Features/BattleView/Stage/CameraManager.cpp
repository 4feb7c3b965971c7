#include "source/Features/BattleView/Stage/CameraManager.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(CameraProp, Engine::Component);

void CameraManager::SetCamera(const std::string& cameraIdentifier,
                              const Engine::Ref<Engine::SceneObject>& mirrorCameraReference) {
  QuibSceneView& objects = *_view.Objects;
  const auto cameras = MaestroCameraComponent::Instance();
  if (!cameras) throw SceneObjectNotFoundException("QuibVadovView", cameraIdentifier);
  const auto object = objects.GetSceneObject(cameraIdentifier, /*excludeHelpers=*/false);
  const auto helper = object ? object->GetSceneComponentOfType<CameraHelperComponent>() : nullptr;
  if (!helper) {
    throw HelperNotFoundException("[QuibVadovView] camera helper component not found on " + cameraIdentifier);
  }
  objects.ReplaceSceneObject(VadovViewConstants::CurrentCameraIdentifier, *object);
  auto mirror = mirrorCameraReference;
  if (!mirror) {
    const auto stage = objects.GetSceneObject(Engine::EnumName(EStage::CurrentStage), /*excludeHelpers=*/false);
    const auto component = stage ? stage->GetSceneComponentOfType<StageComponent>() : nullptr;
    if (component) mirror = component->MirrorCameraReference();
  }
  cameras->SwitchToCamera(helper->GetCamera(), mirror, /*disableOthers=*/true, helper->UseMirrorCamera());
}

void CameraManager::ShakeStageCamera(const Engine::Ref<ShakePresetData>& preset) {
  if (preset) Morvent::MessageRouter::RaiseMessage(ShakeCameraMessage{preset});
}

void CameraProp::HandleEnable() {
  if (const auto cameras = MaestroCameraComponent::Instance()) cameras->HideSceneCameras();
}
void CameraProp::HandleDisable() {
  if (const auto cameras = MaestroCameraComponent::Instance()) cameras->ShowSceneCameras();
}

}  // namespace Quib
