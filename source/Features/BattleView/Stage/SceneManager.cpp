/*
 * Arranges the helper places that a skill uses for its fighters and for the middle of each team.
 * SetStage resets the places, copies the chosen stage's marks onto them, and then fits the
 * attacker's and defenders' places to the current fighters. The identifiers and _isInCloseUp
 * persist between calls, so SetAttacker and SetDefenders can redo just their own part. In a
 * close-up the marks decide where the places are, otherwise each fighter's default helper does.
 * AimObject uses none of this state and only turns an object.
 */
#include "source/Features/BattleView/Stage/SceneManager.h"

#include <cmath>
#include <numbers>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib::BattleView {

// Position and rotation are taken in scene space but the scale relative to the parent, so under
// differently scaled parents the sizes can differ.
static void CopyPlace(const Engine::SceneObject& from, Engine::SceneObject& to) {
  to.SetRotation(from.Rotation());
  to.SetPosition(from.Position());
  to.SetLocalScale(from.LocalScale());
}

// ---- The stage

void SceneManager::SetStage(EStage stage, bool shouldMirrorImage) {
  QuibSceneView& objects = *_view.Objects;
  // CurrentStage keeps the mode: after Stage2 it stays a close-up, while each other stage ends it.
  if (stage != EStage::CurrentStage) _isInCloseUp = stage == EStage::Stage2;
  // The reset must come before the copying: a place for which the new stage has no mark would
  // otherwise keep its position from the previous one.
  ResetPlaces();
  const auto shown = objects.GetSceneObject(Engine::EnumName(stage), /*excludeHelpers=*/true);
  objects.ReplaceSceneObject(Engine::EnumName(EStage::CurrentStage), *shown);
  CopyPlacesFrom(shown->EngineObject());
  UpdateAttacker();
  UpdateDefenders();
  if (const auto place = objects.GetHelper(EHelper::Attacker)) _attackerPosition = place->Owner().Position();
  // The followers come after all the places, and the message last, so that its receivers find
  // everything already moved.
  for (const auto& follower : objects.GetSceneComponentsOfType<FollowerComponent>()) follower->UpdatePosition();
  Morvent::MessageRouter::RaiseMessage(StageChangeMessage{stage, shouldMirrorImage});
}

void SceneManager::ResetPlaces() const {
  for (Engine::SceneObject* child : _view.Root->HelpersParent().Children()) {
    if (child->Name.starts_with("StageProp")) child->Layer = 0;
  }
  // Camera helpers are left out and keep their current transform.
  for (const auto& helper : _view.Objects->GetSceneComponentsOfType<HelperComponent>()) {
    if (!helper.As<CameraHelperComponent>()) helper->ResetToDefaultTransform();
  }
}

void SceneManager::CopyPlacesFrom(const Engine::SceneObject& stage) const {
  const auto places = _view.Root->HelpersParent().FindAllBelow<HelperComponent>();
  for (const Engine::SceneObject* mark : stage.Children()) {
    // Marks and places are matched by name. A mark without a namesake is skipped.
    const auto place = std::ranges::find(places, mark->Name, [](const auto* helper) { return helper->Owner().Name; });
    if (place != places.end()) CopyPlace(*mark, (*place)->Owner());
  }
}

// ---- The fighters of the current skill

void SceneManager::SetAttacker(const std::string& attackerIdentifier) {
  _currentAttacker = attackerIdentifier;
  UpdateAttacker();
}
void SceneManager::SetDefenders(const std::vector<std::string>& defenderIdentifiers) {
  // The list is stored even if there are fewer places, so a later SetStage can apply it again.
  _currentDefenders = defenderIdentifiers;
  UpdateDefenders();
}
void SceneManager::ResetFollowers() {
  for (const auto& follower : _view.Objects->GetSceneComponentsOfType<FollowerComponent>()) follower->ResetToDefault();
}

void SceneManager::UpdateAttacker() const {
  const auto place = _view.Objects->GetHelper(EHelper::Attacker);
  if (!place) return;
  // PutPlace must run before PutArea, which reads the team from the layer that the place has just
  // received.
  PutPlace(*place, _currentAttacker, VadovViewConstants::AttackerSceneLayer());
  PutArea(EHelper::Atk_Area_Stage, *place);
}

void SceneManager::UpdateDefenders() const {
  const auto places = _view.Objects->GetHelpers(Engine::EnumName(EHelper::Defender));
  // The shorter list sets the limit: with three places and two defenders, the third place isn't
  // touched here.
  for (size_t i = 0; i < std::min(places.size(), _currentDefenders.size()); ++i) {
    PutPlace(*places[i], _currentDefenders[i], VadovViewConstants::DefenderSceneLayer());
  }
  if (!places.empty()) PutArea(EHelper::Def_Area_Stage, *places.front());
}

// In a close-up the place stays where the stage has put it, otherwise it moves to the fighter's place in the row.
void SceneManager::PutPlace(HelperComponent& place, const std::string& fighterId, int32_t closeUpLayer) const {
  if (_isInCloseUp) {
    // Makes the place's present transform its reference, which AimObject later compares with the
    // current angles.
    place.SetReferenceTransform(place.Owner());
    place.SceneObject().SetLayer(closeUpLayer);
    return;
  }
  const auto fighter = _view.Objects->GetSceneObject(fighterId, /*excludeHelpers=*/true);
  const auto follower = fighter ? fighter->GetSceneComponentOfType<FollowerComponent>() : nullptr;
  const auto home = follower ? follower->GetDefaultHelper() : nullptr;
  // Without a fighter, a follower or a default helper, the place keeps its position and layer.
  if (!home) return;
  CopyPlace(home->Owner(), place.Owner());
  place.SceneObject().SetLayer(home->SceneObject().Layer());
}

// Moves the area to the middle of the team on whose side the place lies.
void SceneManager::PutArea(EHelper area, const HelperComponent& place) const {
  const auto middle = _view.Objects->GetHelper(area);
  if (!middle) return;
  const int32_t layer = place.SceneObject().Layer();
  // The layer decides, not the role: an attacker's place on the defenders' layer moves the area to
  // the defenders' middle. Any other layer counts as the attackers'.
  const bool isDefenders = layer == VadovViewConstants::DefenderSceneLayer();
  const auto& spawner = isDefenders ? _view.Root->DefenderSpawner() : _view.Root->AttackerSpawner();
  middle->Owner().SetPosition(spawner.SpawnCenterPosition());
  middle->SceneObject().SetLayer(layer);
}

// ---- Turning towards a target

void SceneManager::AimObject(const std::string& source, const std::string& target) {
  const QuibSceneView& objects = *_view.Objects;
  const auto place = objects.GetSceneObject(source, /*excludeHelpers=*/false);
  const auto fighter = objects.GetSceneObject(source, /*excludeHelpers=*/true);
  const auto aim = objects.GetSceneObject(target, /*excludeHelpers=*/false);
  if (!place || !aim) return;
  const auto follower = fighter->GetSceneComponentOfType<FollowerComponent>();
  const bool isGliding = follower && follower->FollowerGliding();
  // A gliding fighter is turned itself; otherwise its place is turned.
  Engine::SceneObject& turned = isGliding ? fighter->EngineObject() : place->EngineObject();
  const Engine::Vector3 path =
      isGliding ? aim->EngineObject().Position() - turned.Position() : aim->RenderPosition() - place->RenderPosition();
  const bool isMirrored = turned.Layer == VadovViewConstants::DefenderSceneLayer();
  const float depth = isMirrored ? -path.Z : path.Z;
  // Yaw 0 looks along Z. A path of X 1, Z 0 gives 90 degrees, or -90 on the mirrored defenders'
  // side; X 0, Z 1 gives 0 on both.
  float yaw = (isMirrored ? -90.f : 90.f) + std::atan2(-depth, path.X) * 180 / std::numbers::pi_v<float>;
  const auto helper = isGliding ? place->GetSceneComponentOfType<HelperComponent>() : nullptr;
  // For a gliding fighter, adds the turn between the helper's current and reference angles: with a
  // reference of 30 and a current 10 degrees, yaw grows by 20.
  if (helper) yaw += helper->GetReferenceTransform().Angles().Y - helper->Owner().Angles().Y;
  turned.SetAngles({0, yaw, 0});
}

}  // namespace Quib::BattleView
