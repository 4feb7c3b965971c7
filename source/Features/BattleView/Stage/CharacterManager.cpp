#include "source/Features/BattleView/Stage/CharacterManager.h"

#include <ranges>

#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

using Battle::EVadovTeam;

// ---- Both teams

void CharacterManager::AddCharacter(EVadovTeam team, int32_t order, const std::string& sceneObjectId,
                                    ISceneObject& character) {
  const bool isAttacker = team == EVadovTeam::Team1;
  const MaestroSceneObject& root = *_view.Root;
  Side& side = isAttacker ? _attackers : _defenders;
  HelperComponent& place = AddPlace(side, isAttacker ? root.AttackerSpawner() : root.DefenderSpawner(), order);
  character.EngineObject().SetParent(root.DefaultParentTransform());
  auto& follower = character.EngineObject().Require<FollowerComponent>();
  follower.SetDefaultHelper(place);
  follower.SetTargetHelper(place);
  _view.Objects->AddSceneObject(sceneObjectId, character, /*forceChangeIdentifier=*/true);
  side.Fighters.emplace_back(character);
}

HelperComponent& CharacterManager::AddPlace(Side& side, ISceneObjectSpawner& spawner, int32_t order) {
  Engine::SceneObject& object = spawner.SpawnObject(order);
  object.Name = side.PlaceName + std::to_string(side.Places.size() + 1);
  auto& place = object.Require<HelperComponent>();
  place.SetType(EHelper::None);
  _view.Objects->AddSceneObject(object.Name, place.SceneObject(), /*forceChangeIdentifier=*/true);
  side.Places.emplace_back(place);
  for (const auto& each : side.Places) each->StoreTransformAsDefault();  // the other places have moved to make room
  return place;
}

std::vector<Engine::Ref<ISceneObject>> CharacterManager::AllCharacters() const {
  auto all = _attackers.Fighters;
  std::ranges::copy(_defenders.Fighters, std::back_inserter(all));
  return all;
}

EVadovTeam CharacterManager::GetCharacterTeam(const std::string& sceneObjectId) const {
  const auto hasId = [&](const Engine::Ref<ISceneObject>& fighter) {
    return fighter && Engine::CompareText(fighter->Identifier(), sceneObjectId, true) == 0;
  };
  if (sceneObjectId.empty()) return EVadovTeam::Undefined;
  if (std::ranges::any_of(_attackers.Fighters, hasId)) return EVadovTeam::Team1;
  return std::ranges::any_of(_defenders.Fighters, hasId) ? EVadovTeam::Team2 : EVadovTeam::Undefined;
}

// ---- The fighters of the current skill

void CharacterManager::SetVadovAttacker(const std::string& sceneObjectId) {
  QuibSceneView& objects = *_view.Objects;
  SendHome(_selectedAttacker);
  _selectedAttacker = sceneObjectId;
  objects.RemoveSceneObject(VadovViewConstants::SelectedAttackerIdentifier);
  if (sceneObjectId.empty()) return;
  const auto fighter = objects.GetSceneObject(sceneObjectId, /*excludeHelpers=*/true);
  const auto place = objects.GetHelper(EHelper::Attacker);
  if (!fighter || !place) return;
  objects.AddSubHelpers(*fighter, Engine::EnumName(EHelper::Attacker));
  objects.AddSceneObject(VadovViewConstants::SelectedAttackerIdentifier, *fighter);
  SendTo(*place, *fighter);
}

void CharacterManager::SetVadovDefenders(const std::vector<std::string>& sceneObjectIds) {
  QuibSceneView& objects = *_view.Objects;
  for (const std::string& id : _selectedDefenders) SendHome(id);
  _selectedDefenders = sceneObjectIds;
  objects.RemoveSceneObject(VadovViewConstants::SelectedDefenderIdentifier);
  const auto places = objects.GetHelpers(Engine::EnumName(EHelper::Defender));
  for (size_t i = 0; i < std::min(places.size(), sceneObjectIds.size()); ++i) {
    const auto fighter = objects.GetSceneObject(sceneObjectIds[i], /*excludeHelpers=*/true);
    if (!fighter) continue;
    objects.AddSubHelpers(*fighter, Engine::EnumName(EHelper::Defender));
    objects.AddSceneObject(VadovViewConstants::SelectedDefenderIdentifier, *fighter);
    SendTo(*places[i], *fighter);
  }
}

void CharacterManager::SendHome(const std::string& sceneObjectId) {
  const auto fighter = _view.Objects->GetSceneObject(sceneObjectId, /*excludeHelpers=*/true);
  const auto follower = fighter ? fighter->GetSceneComponentOfType<FollowerComponent>() : nullptr;
  if (follower) follower->ResetToDefault();
}

// Moves the place to the fighter's side of the stage, because its followers take its layer.
void CharacterManager::SendTo(HelperComponent& place, const ISceneObject& fighter) {
  const auto follower = fighter.GetSceneComponentOfType<FollowerComponent>();
  if (!follower) return;
  if (const auto home = follower->GetDefaultHelper()) place.SceneObject().SetLayer(home->SceneObject().Layer());
  follower->SetTargetHelper(place);
}

}  // namespace Quib
