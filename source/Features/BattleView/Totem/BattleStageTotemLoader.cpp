/*
 * Waits for the battle, passes the stage's totem to the base class and turns presses on it into
 * click messages. ShowTotem sets _stageInfo only if there is a totem, and HandleFrame ignores
 * input until then.
 */
#include "source/Features/BattleView/Totem/BattleStageTotemLoader.h"

#include "engine/physics/Physics.h"
#include "engine/ui/Pointer.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/EventSystemUtils.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleStageTotemLoader, StageTotemLoader);

void BattleStageTotemLoader::HandleSceneStart() {
  // Until the tutorial is completed, the component stays but shows nothing and reacts to no press.
  if (TutorialStatus::IsCompleted()) StartRoutine(ShowTotem());
}

Engine::Routine BattleStageTotemLoader::ShowTotem() {
  const auto battle = The<NewVadovFacade>();
  co_await Engine::Until([battle] { return bool(battle->VadovMaestro); });  // StageInfo is set before it
  const auto stage = battle->StageInfo;
  const auto totem = stage && stage->HasTotem() ? stage->GetTotem() : nullptr;
  if (!totem) {
    Engine::Destroy(this);
    co_return;
  }
  _stageInfo = stage;
  // Loads the paths before they are read for SetTotemData.
  totem->LoadAssetPaths(*The<GameItemFacade>());
  SetTotemData(totem->TotemAssetPath, totem->ImagePath, EZaphEventState::Ended, {});
}

void BattleStageTotemLoader::HandleFrame() {
  if (!_stageInfo || !Engine::Input::WentDown()) return;
  const auto stage = MaestroCameraComponent::Instance();
  const auto camera = stage ? stage->CurrentCamera() : nullptr;
  const Engine::Vector2 position = Engine::Input::PointerPosition();
  // A press on a UI element in front of the totem doesn't count.
  if (!camera || EventSystemUtils::IsPointerOverUIObject(position, false)) return;
  // The mask has a single bit, for layer 8 it is 256, so the ray meets only objects on the totem's
  // own layer.
  if (Engine::CastRay(camera->RayThrough(position), INFINITY, 1 << Owner().Layer)) {
    Morvent::MessageRouter::RaiseMessage(StageTotemClickMessage{_stageInfo});
  }
}

}  // namespace Quib
