#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/BattleView/IVadovView.h"

namespace Quib {

struct VadovMaestroInitializationFinishedMessage;

// Makes the player's choices in a battle without a stage, so that it ends quickly. Its scene replaces the real one in
// each program without a window that links this class, unless IsStageSeen is set.
class UnseenBattle : public Engine::Component, public IInputHandler {
 public:
  static inline bool IsStageSeen = false;  // read when an application starts

  using Decision = Battle::BattleUtils::Decision;
  using Player = std::function<std::optional<Decision>(const Battle::WaitForInputVadovFlowEvent& inputRequest)>;
  static inline Player Decide;  // none: automatic choices. If it returns nothing, the player surrenders
  static inline Engine::Event<Battle::BattleInstance&> Begins;  // raised early enough to get all events of the battle
  // Raises Begins; also needed for a battle on a stage.
  static void Announce(const VadovMaestroInitializationFinishedMessage& message);

  void HandleCreation() override;
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) override;
  EAutoPlayBehavior GetAutoPlayBehavior() const override { return EAutoPlayBehavior::Full; }

 private:
  Engine::Routine DecideOnStage(const Battle::WaitForInputVadovFlowEvent* inputRequest);
  void HandleInputRequest(const Battle::WaitForInputVadovFlowEvent& inputRequest);

  bool _isOnStage = false;  // the loading screen has closed
  DESCRIBED(UnseenBattle)
};

}  // namespace Quib
