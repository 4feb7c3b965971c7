#pragma once

#include <map>

#include "source/Features/Missions/Stage/IdleMissionCharacter.h"

namespace Quib {

// Keeps those on the stage who are on the mission. Whatever has changed happens before the player's eyes, one newcomer
// after the other: while something lies over the stage, it waits.
class IdleMissionCharacterController : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Routine FollowMission();
  void DespawnCharacters(const std::vector<std::string>& cast);
  bool SpawnCharacter(const std::vector<std::string>& cast);  // the next who isn't there

  float _spawnTimeInterval = 1;                          // seconds
  Engine::Ref<Engine::SceneObject> _characterContainer;  // a template
  Engine::Ref<Engine::SceneObject> _spawnPoints;         // above them
  Engine::Ref<GenericProvider> _waypoints;
  Engine::Ref<IdleMissionPropProvider> _props;
  Engine::Ref<MissionsCharacterObjectFactory> _characterFactory;
  std::map<std::string, Engine::Ref<IdleMissionCharacter>> _characters;  // by id
  DESCRIBED(IdleMissionCharacterController)
};

}  // namespace Quib
