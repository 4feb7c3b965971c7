#include "source/Features/Missions/Stage/IdleMissionCharacterController.h"

#include "engine/core/Random.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/Stage/MissionsCharacterObjectFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(IdleMissionCharacterController, Engine::Component, _spawnTimeInterval, _characterContainer, _spawnPoints,
         _waypoints, _props);

void IdleMissionCharacterController::HandleCreation() { _characterFactory = The<MissionsCharacterObjectFactory>(); }
void IdleMissionCharacterController::HandleEnable() { StartRoutine(FollowMission()); }
void IdleMissionCharacterController::HandleDisable() {
  for (const auto& [id, character] : std::exchange(_characters, {})) {
    if (character) character->Remove();
  }
}

static std::vector<std::string> Cast() {
  std::vector<std::string> ids;
  const auto mission = The<MissionsFacade>()->GetIdleMission();
  if (!mission) return ids;
  for (const auto& character : mission->GetCharacters()) {
    if (character) ids.push_back(character->GameItem->Id());
  }
  return ids;
}

static bool IsStageFree() {
  const auto& states = Morvent::UIManager::Instance().OrderedStates();
  return std::all_of(states.begin() + std::min<ptrdiff_t>(1, std::ssize(states)), states.end(),
                     [](const std::string& state) { return state.empty() || state == UIStateConstants::NONE; });
}

// One popup may follow the other within a moment.
Engine::Routine IdleMissionCharacterController::FollowMission() {
  constexpr double moment = 0.3;
  // The characters on the mission already stand there when the curtain opens.
  for (const std::string& id : Cast()) SpawnCharacter({id});
  while (true) {
    co_await Engine::RealSeconds(moment);
    if (!IsStageFree()) continue;
    co_await Engine::RealSeconds(moment);
    if (!IsStageFree()) continue;
    const auto cast = Cast();
    DespawnCharacters(cast);
    if (SpawnCharacter(cast)) co_await Engine::RealSeconds(_spawnTimeInterval);
  }
}

void IdleMissionCharacterController::DespawnCharacters(const std::vector<std::string>& cast) {
  for (const auto& [id, character] : _characters) {
    if (character && std::ranges::count(cast, id) == 0) character->Leave(_props);
  }
}

bool IdleMissionCharacterController::SpawnCharacter(const std::vector<std::string>& cast) {
  const auto next = std::ranges::find_if(cast, [this](const std::string& id) { return !_characters[id]; });
  if (next == cast.end()) return false;
  const auto points = _spawnPoints->Children();
  auto& container = Engine::Copy(_characterContainer, &Owner());
  container.SetPosition(points[size_t(Engine::Random::Range(0, int32_t(points.size())))]->Position());
  auto& character = *container.Find<IdleMissionCharacter>();
  _characters[*next] = &character;
  character.Enter(*_characterFactory, *next, _waypoints);
  return true;
}

}  // namespace Quib
