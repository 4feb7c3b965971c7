/*
 * Waits until the battle is initialized, then moves the stage camera's helper to the place for a
 * boss or for a normal battle. The choice is made in the message handler, not at creation, because
 * it depends on the battle that was set up.
 */
#include "source/Features/BattleView/Cameras/StageCameraHelperReferenceSelector.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/FOVFitter.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(StageCameraHelperReferenceSelector, Engine::Component, _maestroSceneObject, _stageCameraHelper,
         _defaultStageCameraHelperReference, _bossStageCameraHelperReferenceBoss, _defaultFovFitter, _bossFovFitter,
         _helperComponent);

void StageCameraHelperReferenceSelector::HandleCreation() {
  Morvent::MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>(
      Engine::Bind<&StageCameraHelperReferenceSelector::HandleInitialized>(this));
}

void StageCameraHelperReferenceSelector::HandleInitialized(const VadovMaestroInitializationFinishedMessage&) {
  const bool isBoss = _maestroSceneObject->IsBossBattle();
  const Engine::SceneObject& place =
      isBoss ? *_bossStageCameraHelperReferenceBoss : *_defaultStageCameraHelperReference;
  _stageCameraHelper->SetPosition(place.Position());
  _stageCameraHelper->SetRotation(place.Rotation());
  // Moving the helper alone would leave its stored default at another place.
  _helperComponent->StoreTransformAsDefault(place);
  // The fitter is optional and runs last, when the helper already stands at its final place.
  if (const auto fitter = isBoss ? _bossFovFitter : _defaultFovFitter) fitter->DoFOVMath();
}

}  // namespace Quib
