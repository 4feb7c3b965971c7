#pragma once

#include "source/Features/BattleView/IVadovView.h"

namespace Quib {

// Writes a battle without a stage to the log. It is never busy, so the battle takes no time.
class DebugLogVadovView : public IVadovView {
 public:
  explicit DebugLogVadovView(IInputHandler& input);  // must live as long as the view

  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent) override;
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) override {
    _input.WaitForInput(inputRequest);
  }
  EAutoPlayBehavior GetAutoPlayBehavior() const override { return _input.GetAutoPlayBehavior(); }

 private:
  std::string TextOfFighters() const;

  IInputHandler& _input;
  std::vector<Battle::VadovCharacter*> _fighters;  // both teams, from the start of the battle on
};

}  // namespace Quib
