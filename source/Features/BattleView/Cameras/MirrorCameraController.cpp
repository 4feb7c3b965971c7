/*
 * Sets the mirroring of an object's camera by the team of the selected attacker, who must
 * therefore be chosen before the call.
 */
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"

#include "source/Features/BattleView/Cameras/MirrorCamera.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

void MirrorCameraController::TrySetMirrorCamera(const ISceneObject& sceneObject) {
  // Inactive objects are searched too, so a camera can be prepared before it is switched on.
  const auto camera = sceneObject.EngineObject().FindBelow<MirrorCamera>(/*inactiveToo=*/true);
  const auto actingTeam = _view.Characters->GetCharacterTeam(_view.Characters->SelectedAttacker());
  if (camera) camera->SetMirror(actingTeam == Battle::EVadovTeam::Team2);
}

}  // namespace Quib
