#pragma once

#include "source/Battle/BattleUtils.h"
#include "source/Features/BattleView/Director/IVadovView.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

struct OnAutoBattleButtonClick;
struct OnSelectedCharacter;
struct OnSelectedSkill;
struct StageTotemClickMessage;
struct SurrenderBattleMessage;

// The player's turn: whom he aims at and what he does, by the buttons of the battle's interface or by itself.
class QuibInputHandler : public StagePart, public IInputHandler {
 public:
  using StagePart::StagePart;

  // The weakest target; of the skills that are ready the one that has waited longest, and of those the last.
  static Battle::BattleUtils::Decision DecideByItself(const Battle::WaitForInputVadovFlowEvent& question);

  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& question) override;
  EAutoPlayBehavior GetAutoPlayBehavior() const override;
};

}  // namespace Quib
