#include "source/Features/BattleView/Director/DebugInputHandler.h"

#include "engine/ui/Controls.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/VadovCharacter.h"

namespace Quib {

DESCRIBE(DebugInputHandler, Engine::Component);

using namespace Battle;

static constexpr float _width = 200, _height = 26, _spacing = 20, _startX = 20;  // pixels

void DebugInputHandler::WaitForInput(const WaitForInputVadovFlowEvent& inputRequest) {
  ShowMenu("Select target");
  for (VadovCharacter* target : inputRequest.AliveTargets) {
    AddButton(target->Name, true, Engine::Bind(this, [this, attacker = inputRequest.TurnOwner, target] {
                ShowSkillMenu(*attacker, *target);
              }));
  }
}

void DebugInputHandler::ShowSkillMenu(const VadovCharacter& attacker, VadovCharacter& target) {
  ShowMenu("Select skill");
  for (const VadovActiveSkill* skill : attacker.ActiveSkills()) {
    const std::string cooldown = skill->IsOnCooldown() ? " (" + std::to_string(skill->Cooldown) + ")" : "";
    AddButton(skill->Id + cooldown, !skill->IsOnCooldown(), Engine::Bind(this, [this, &target, id = skill->Id] {
                Engine::Destroy(_menu);
                OnInput.Raise(target, id);
              }));
  }
}

// ---- The menu

void DebugInputHandler::ShowMenu(const std::string& title) {
  Engine::Destroy(_menu);
  _menu = Engine::SceneObject::Create("DebugInputGUI", Owner());
  _menu->Add<Engine::Canvas>().SortingOrder = 10;  // above all screens
  AddText(title, _startX, 2 * _height);
  _nextX = _startX;
}

void DebugInputHandler::AddButton(const std::string& text, bool isEnabled, const Engine::Callback<void()>& choose) {
  auto& place = Engine::SceneObject::Create(text, _menu).Add<Engine::UiRect>();
  place.AnchorMin = place.AnchorMax = place.Pivot = {0, 0};
  place.AnchoredPosition = {_nextX, _height};
  place.SizeDelta = {_width, _height};
  place.Owner().Add<Engine::Image>().Color = {0.2f, 0.2f, 0.2f, isEnabled ? 0.9f : 0.4f};
  auto& button = place.Owner().Add<Engine::Button>();
  button.Interactable = isEnabled;
  button.Clicked.Add(choose);
  AddText(text, _nextX, _height);
  _nextX += _width + _spacing;
}

void DebugInputHandler::AddText(const std::string& text, float x, float y) const {
  auto& label = Engine::SceneObject::Create("Text", _menu).Add<Engine::Label>();
  label.Text = text;
  label.FontSize = 16;
  label.Color = {1, 1, 1, 1};
  label.ReceivesPointer = false;
  auto& place = label.GetRect();
  place.AnchorMin = place.AnchorMax = place.Pivot = {0, 0};
  place.AnchoredPosition = {x, y};
  place.SizeDelta = {_width, _height};
}

}  // namespace Quib
