#pragma once

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/IVadovView.h"

namespace Quib {

struct OnAutoBattleButtonClick;
struct OnSelectedCharacter;
struct OnSelectedSkill;
struct StageTotemClickMessage;
struct SurrenderBattleMessage;

// The player's turn: the target and the skill are chosen by the buttons of the battle's interface, or automatically.
class QuibInputHandler : public StagePart, public IInputHandler {
 public:
  explicit QuibInputHandler(QuibVadovView& view);

  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) override;
  EAutoPlayBehavior GetAutoPlayBehavior() const override;

 private:
  void HandleSelectedCharacter(const OnSelectedCharacter& message);
  void HandleSelectedSkill(const OnSelectedSkill& message);
  void HandleAutoBattle(const OnAutoBattleButtonClick& message);
  void HandleTotem(const StageTotemClickMessage& message);
  void HandleSurrender(const SurrenderBattleMessage& message);
  void SelectDefender(Battle::VadovCharacter& defender, bool isInstant);
  void ExplainRefusal(const std::string& targetId) const;
  void PlayByItself();
  void SendDecision(Battle::VadovCharacter& target, const std::string& skillId);

  const Battle::WaitForInputVadovFlowEvent* _inputRequest = nullptr;  // null: none is pending. The director owns it
  Battle::VadovCharacter* _selectedDefender = nullptr;                // kept over the turns
  bool _isAutoBattle = false;
  bool _hasManualPlayed = false, _hasAutoPlayed = false;
};

}  // namespace Quib
