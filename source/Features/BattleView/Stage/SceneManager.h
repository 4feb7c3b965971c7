#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

class HelperComponent;
enum class EHelper : int32_t;
enum class EStage : int32_t;

namespace BattleView {

// Moves the stage's places to where a skill needs them: to the fighters, or to the positions of the close-up.
class SceneManager : public StagePart {
 public:
  using StagePart::StagePart;

  void SetStage(EStage stage, bool shouldMirrorImage);
  void SetAttacker(const std::string& attackerIdentifier);  // "" if there is nobody
  void SetDefenders(const std::vector<std::string>& defenderIdentifiers);
  void ResetFollowers();                                                 // all objects return to their default places
  void AimObject(const std::string& source, const std::string& target);  // turns the source to the target
  // Returns the position of the attacker's place at the time when the stage was set.
  Engine::Vector3 GetAttackerPosition() const { return _attackerPosition; }

 private:
  void ResetPlaces() const;
  void CopyPlacesFrom(const Engine::SceneObject& stage) const;
  void UpdateAttacker() const;
  void UpdateDefenders() const;
  void PutPlace(HelperComponent& place, const std::string& fighterId, int32_t closeUpLayer) const;
  void PutArea(EHelper area, const HelperComponent& place) const;

  Engine::Vector3 _attackerPosition;
  std::string _currentAttacker;
  std::vector<std::string> _currentDefenders;
  bool _isInCloseUp = false;
};

}  // namespace BattleView
}  // namespace Quib
