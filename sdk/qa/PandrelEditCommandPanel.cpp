#include "sdk/qa/PandrelEditCommandPanel.h"

#include "engine/core/Text.h"
#include "sdk/qa/GlimmetContext.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelEditCommandPanel, Engine::Component, _commandLabel, _timeoutField, _isRequiredToggle,
         _nextCommandButton, _previousCommandButton, Dismiss, DeleteCommand, NextCommand, PreviousCommand);

void PandrelEditCommandPanel::HandleSceneStart() {
  _timeoutField->Changed.Add(Engine::Bind<&PandrelEditCommandPanel::TakeTimeout>(this));
  _isRequiredToggle->Changed.Add(Engine::Bind<&PandrelEditCommandPanel::TakeIsRequired>(this));
  _nextCommandButton->Clicked.Add(Engine::Bind<&PandrelEditCommandPanel::NextCommand>(this));
  _previousCommandButton->Clicked.Add(Engine::Bind<&PandrelEditCommandPanel::PreviousCommand>(this));
  Dismiss();
}

void PandrelEditCommandPanel::Show(const Engine::Ref<PandrelTest>& test) {
  _test = test;
  _currentCommandIndex = 0;
  GlimmetUtilities::SetPanelVisible(Owner(), true);
  RefreshValues();
}
void PandrelEditCommandPanel::Dismiss() { GlimmetUtilities::SetPanelVisible(Owner(), false); }

PandrelCommand::Pointer PandrelEditCommandPanel::CurrentCommand() const {
  const bool isThere = _test && _currentCommandIndex >= 0 && size_t(_currentCommandIndex) < _test->Commands.size();
  return isThere ? _test->Commands[size_t(_currentCommandIndex)] : nullptr;
}

void PandrelEditCommandPanel::MoveBy(int32_t steps) {
  if (CurrentCommand()) {
    _currentCommandIndex = std::clamp(_currentCommandIndex + steps, 0, int32_t(_test->Commands.size()) - 1);
  }
  RefreshValues();
}
void PandrelEditCommandPanel::DeleteCommand() {
  if (!CurrentCommand()) return;
  _test->RemoveCommand(_currentCommandIndex);
  if (size_t(_currentCommandIndex) == _test->Commands.size() && _currentCommandIndex > 0) --_currentCommandIndex;
  RefreshValues();
}

void PandrelEditCommandPanel::RefreshValues() {
  const auto command = CurrentCommand();
  const int32_t count = command ? int32_t(_test->Commands.size()) : 0;
  _previousCommandButton->Owner().SetActive(command && _currentCommandIndex > 0);
  _nextCommandButton->Owner().SetActive(_currentCommandIndex < count - 1);
  _isRequiredToggle->SetIsOn(command && command->IsRequired, true);
  _timeoutField->SetText(command ? Engine::Format("{0:N1}", command->Timeout()) : "", true);
  if (!command) return;
  _commandLabel->Text = Engine::Format("Command {0} of {1}: {2} {3}", _currentCommandIndex + 1, count,
                                       command->CommandName(), command->TargetDisplayName());
}

void PandrelEditCommandPanel::TakeTimeout(const std::string& text) {
  std::string plain = text;
  std::erase(plain, ',');  // the number is shown as "1,200.0"
  const auto seconds = GlimmetUtilities::ParseNumber<float>(plain);
  if (const auto command = CurrentCommand(); command && seconds) command->SetTimeout(*seconds);
}
void PandrelEditCommandPanel::TakeIsRequired(bool isRequired) {
  if (const auto command = CurrentCommand()) command->IsRequired = isRequired;
}

}  // namespace Kestrix::Pandrel
