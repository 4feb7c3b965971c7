#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/IVadovView.h"

namespace Quib {

// The player's choices in battles without a stage: a row of buttons at the lower edge, first for the target, then for
// the skill.
class DebugInputHandler : public Engine::Component, public IInputHandler {
 public:
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) override;

 private:
  void ShowSkillMenu(const Battle::VadovCharacter& attacker, Battle::VadovCharacter& target);
  void ShowMenu(const std::string& title);  // replaces the previous menu
  void AddButton(const std::string& text, bool isEnabled, const Engine::Callback<void()>& choose);
  void AddText(const std::string& text, float x, float y) const;

  Engine::Ref<Engine::SceneObject> _menu;
  float _nextX = 0;
  DESCRIBED(DebugInputHandler)
};

}  // namespace Quib
