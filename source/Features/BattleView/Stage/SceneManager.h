#pragma once

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

enum class EStage : int32_t;

namespace BattleView {

// Puts the stage's places where a blow needs them: onto the fighters, or to the marks of the close-up.
class SceneManager : public StagePart {
 public:
  using StagePart::StagePart;

  void SetStage(EStage stage, bool shouldMirrorImage);
  void SetAttacker(const std::string& attackerIdentifier);  // "": nobody
  void SetDefenders(const std::vector<std::string>& defenderIdentifiers);
  void ResetFollowers();                                                 // everybody back to his own place
  void AimObject(const std::string& source, const std::string& target);  // it turns to it
  Engine::Vector3 GetAttackerPosition() const;                           // of his place, since the stage was last set
};

}  // namespace BattleView
}  // namespace Quib
