#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "sdk/qa/PandrelTest.h"

namespace Kestrix::Pandrel {

// Records the player's actions until it is destroyed. There is only one at a time.
struct PandrelRecorder : Engine::Component {
  static Engine::Ref<PandrelRecorder> Instance();  // empty if nothing is being recorded
  static PandrelRecorder& Record(const Engine::Ref<PandrelTest>& test);

  void PruneRedundantCommands(std::vector<PandrelCommand::Pointer>& commands) const;
  void RecordInput();  // called in each frame before the interface receives the pointer events
  void HandleFrame() override;
  void HandleDestruction() override;

 private:
  void Add(PandrelCommandType type, const PandrelCommand& target);
  void AddTyping();

  Engine::Ref<PandrelTest> _test;
  PandrelCommand _pressed, _typed;  // name their targets
  bool _isTarget = false;           // an object reacts to the press
  bool _isIgnored = false;          // the press was meant for the tool
  Engine::Vector2 _pressedAt;
  int32_t _pressFrame = 0;
  double _pressTime = 0, _lastTime = 0;   // _lastTime: of the last command
  Engine::Ref<Engine::TextInput> _input;  // the field into which the player is typing
  std::string _inputBefore;
  DESCRIBED(PandrelRecorder)
};

struct PandrelRecorderInputModule : Engine::InputModule {
  void Process() override;

 private:
  std::string m_HorizontalAxis = "Horizontal", m_VerticalAxis = "Vertical", m_SubmitButton = "Submit",
              m_CancelButton = "Cancel";
  float m_InputActionsPerSecond = 10, m_RepeatDelay = 0.5f;
  bool m_ForceModuleActive = false;
  DESCRIBED(PandrelRecorderInputModule)
};

}  // namespace Kestrix::Pandrel
