/*
 * Declares a component that holds one camera place and one fitter for each kind of battle, and
 * picks between them when the initialization message arrives.
 */
#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class FOVFitter;
class HelperComponent;
class MaestroSceneObject;
struct VadovMaestroInitializationFinishedMessage;

// Chooses the position of the stage's camera: a boss needs more room.
class StageCameraHelperReferenceSelector : public Engine::Component {
 public:
  void HandleCreation() override;

 private:
  void HandleInitialized(const VadovMaestroInitializationFinishedMessage&);

  Engine::Ref<MaestroSceneObject> _maestroSceneObject;
  Engine::Ref<Engine::SceneObject> _stageCameraHelper;
  Engine::Ref<Engine::SceneObject> _defaultStageCameraHelperReference, _bossStageCameraHelperReferenceBoss;
  // Either may be null, and then no fitting is done; the other references must be set.
  Engine::Ref<FOVFitter> _defaultFovFitter, _bossFovFitter;
  Engine::Ref<HelperComponent> _helperComponent;
  DESCRIBED(StageCameraHelperReferenceSelector)
};

}  // namespace Quib
