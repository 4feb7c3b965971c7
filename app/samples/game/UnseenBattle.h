#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "source/Battle/BattleUtils.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// Fights the battle of its scene without showing it: from what the mode has set up to the end of the match.
class UnseenBattle : public Engine::Component {
 public:
  using Decision = Battle::BattleUtils::Decision;
  using Player = std::function<std::optional<Decision>(const Battle::WaitForInputVadovFlowEvent& question)>;
  static inline Player Decide;                                  // none: by itself. No decision: he surrenders
  static inline Engine::Event<Battle::BattleInstance&> Begins;  // for whoever wants to hear it all
  static Decision DecideByItself(const Battle::WaitForInputVadovFlowEvent& question);  // as the automatic battle

  void HandleCreation() override;

 private:
  Engine::Routine Fight();
  void HandleQuestion(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);
  void TellEnd();

  std::shared_ptr<Battle::BattleInstance> _battle;
  bool _isOnStage = false;  // the loading screen has gone
  DESCRIBED(UnseenBattle)
};

}  // namespace Quib
