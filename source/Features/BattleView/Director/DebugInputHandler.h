#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/IVadovView.h"

namespace Quib {

// A row of buttons at the lower edge of the screen: first whom to aim at, then what to do. For battles without a stage.
class DebugInputHandler : public Engine::Component, public IInputHandler {
 public:
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& question) override;

 private:
  void AskForSkill(const Battle::VadovCharacter& attacker, Battle::VadovCharacter& target);
  void ShowMenu(const std::string& title);  // in place of the one before
  void AddButton(const std::string& text, bool isEnabled, const Engine::Callback<void()>& choose);
  void AddText(const std::string& text, float x, float y) const;

  Engine::Ref<Engine::SceneObject> _menu;
  float _nextX = 0;
  DESCRIBED(DebugInputHandler)
};

}  // namespace Quib
