#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/BattleView/Director/IVadovView.h"

namespace Quib {

struct VadovMaestroInitializationFinishedMessage;

// Chooses for the player in a battle without a stage, so that it is over in no time. Its scene takes the place of the
// real one in each program without a window that has this class, unless it wants to see its battles.
class UnseenBattle : public Engine::Component, public IInputHandler {
 public:
  static inline bool IsStageSeen = false;  // in the applications that begin from now on

  using Decision = Battle::BattleUtils::Decision;
  using Player = std::function<std::optional<Decision>(const Battle::WaitForInputVadovFlowEvent& question)>;
  static inline Player Decide;  // none: as the automatic battle. No decision: he surrenders
  static inline Engine::Event<Battle::BattleInstance&> Begins;                     // for whoever wants to hear it all
  static void Announce(const VadovMaestroInitializationFinishedMessage& message);  // it; a battle on a stage needs it

  void HandleCreation() override;
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& question) override;
  EAutoPlayBehavior GetAutoPlayBehavior() const override { return EAutoPlayBehavior::Full; }

 private:
  Engine::Routine AnswerOnStage(const Battle::WaitForInputVadovFlowEvent* question);
  void Answer(const Battle::WaitForInputVadovFlowEvent& question);

  bool _isOnStage = false;  // the loading screen has gone
  DESCRIBED(UnseenBattle)
};

}  // namespace Quib
