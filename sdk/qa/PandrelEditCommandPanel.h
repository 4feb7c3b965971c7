#pragma once

#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelTest.h"

namespace Kestrix::Pandrel {

// Shows the commands of a recording one by one. The tester can change their time limits and whether they must succeed,
// or delete them.
class PandrelEditCommandPanel : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void Show(const Engine::Ref<PandrelTest>& test);
  void Dismiss();
  void DeleteCommand();
  void NextCommand() { MoveBy(1); }
  void PreviousCommand() { MoveBy(-1); }

 private:
  PandrelCommand::Pointer CurrentCommand() const;
  void MoveBy(int32_t steps);
  void RefreshValues();
  void TakeTimeout(const std::string& text);
  void TakeIsRequired(bool isRequired);

  Engine::Ref<Engine::Label> _commandLabel;
  Engine::Ref<Engine::TextInput> _timeoutField;
  Engine::Ref<Engine::Toggle> _isRequiredToggle;
  Engine::Ref<Engine::Button> _nextCommandButton, _previousCommandButton;
  Engine::Ref<PandrelTest> _test;
  int32_t _currentCommandIndex = 0;
  DESCRIBED(PandrelEditCommandPanel)
};

}  // namespace Kestrix::Pandrel
