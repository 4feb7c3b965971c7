#pragma once

#include <map>

#include "source/Features/Missions/Stage/IdleMissionCharacter.h"

namespace Quib {

// Shows the characters of the mission on the stage. They come and go only while the player can see it, one newcomer
// after the other: while a popup covers the stage, changes wait.
class IdleMissionCharacterController : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Routine FollowMission();
  void DespawnCharacters(const std::vector<std::string>& cast);
  bool SpawnCharacter(const std::vector<std::string>& cast);  // adds the first one who isn't on the stage yet

  float _spawnTimeInterval = 1;                          // seconds
  Engine::Ref<Engine::SceneObject> _characterContainer;  // a template
  Engine::Ref<Engine::SceneObject> _spawnPoints;         // the parent of the places where characters appear
  Engine::Ref<GenericProvider> _waypoints;
  Engine::Ref<IdleMissionPropProvider> _props;
  Engine::Ref<MissionsCharacterObjectFactory> _characterFactory;
  std::map<std::string, Engine::Ref<IdleMissionCharacter>> _characters;  // by id
  DESCRIBED(IdleMissionCharacterController)
};

}  // namespace Quib
