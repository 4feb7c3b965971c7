#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class HelperComponent;
struct ISceneObject;
struct ISceneObjectSpawner;

// The fighters of both teams, and which of them the current skill brings to the middle of the stage.
class CharacterManager : public StagePart {
 public:
  using StagePart::StagePart;

  // Gives the character a place in the row of its team. Every team but the first one stands with the defenders.
  void AddCharacter(Battle::EVadovTeam team, int32_t order, const std::string& sceneObjectId, ISceneObject& character);
  std::vector<Engine::Ref<ISceneObject>> AllCharacters() const;                 // the attackers first
  Battle::EVadovTeam GetCharacterTeam(const std::string& sceneObjectId) const;  // Undefined: no fighter

  // These move the fighters to the places of the attack, and the previous ones back to their own.
  void SetVadovAttacker(const std::string& sceneObjectId);  // "" if there is nobody
  void SetVadovDefenders(const std::vector<std::string>& sceneObjectIds);
  const std::string& SelectedAttacker() const { return _selectedAttacker; }
  const std::vector<std::string>& SelectedDefenders() const { return _selectedDefenders; }

 private:
  struct Side {
    const char* PlaceName;  // "Attacker": its places are "Attacker1", "Attacker2" …
    std::vector<Engine::Ref<HelperComponent>> Places;
    std::vector<Engine::Ref<ISceneObject>> Fighters;
  };
  HelperComponent& AddPlace(Side& side, ISceneObjectSpawner& spawner, int32_t order);
  void SendHome(const std::string& sceneObjectId);
  static void SendTo(HelperComponent& place, const ISceneObject& fighter);

  Side _attackers{"Attacker"}, _defenders{"Defender"};
  std::string _selectedAttacker;
  std::vector<std::string> _selectedDefenders;
};

}  // namespace Quib
