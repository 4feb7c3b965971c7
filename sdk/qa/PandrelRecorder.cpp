#include "sdk/qa/PandrelRecorder.h"

#include "engine/core/Frame.h"
#include "engine/device/Device.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/TargetFinder.h"
#include "sdk/qa/TargetTags.h"

namespace Kestrix::Pandrel {

using Engine::EventSystem;
using Engine::Input;
using Engine::Vector2;

DESCRIBE(PandrelRecorder, Engine::Component);
DESCRIBE(PandrelRecorderInputModule, Engine::InputModule, m_HorizontalAxis, m_VerticalAxis, m_SubmitButton,
         m_CancelButton, m_InputActionsPerSecond, m_RepeatDelay, m_ForceModuleActive);

static Engine::Ref<PandrelRecorder> _instance;

Engine::Ref<PandrelRecorder> PandrelRecorder::Instance() { return _instance ? _instance : nullptr; }

PandrelRecorder& PandrelRecorder::Record(const Engine::Ref<PandrelTest>& test) {
  if (_instance) Engine::DestroyNow(_instance);
  _instance = PandrelRoutineRunner::ActiveRunner().Owner().Add<PandrelRecorder>();
  _instance->_test = test;
  _instance->_lastTime = Engine::Time::UnscaledNow();
  return *_instance;
}

// Repeated in each frame, since a new scene may have its own event system.
void PandrelRecorder::HandleFrame() {
  if (const auto system = EventSystem::Current()) system->Owner().Require<PandrelRecorderInputModule>();
}
void PandrelRecorder::HandleDestruction() {
  AddTyping();
  for (auto* module : Engine::Scenes::FindAll<PandrelRecorderInputModule>(true)) Engine::Destroy(module);
}

void PandrelRecorderInputModule::Process() {
  if (const auto recorder = PandrelRecorder::Instance()) recorder->RecordInput();
  InputModule::Process();
}

static PandrelCommand TargetAt(Vector2 place) {
  PandrelCommand command;
  command.SetLocalPosition(
      {place.X / float(Engine::Device().ScreenWidth), place.Y / float(Engine::Device().ScreenHeight), 0});
  return command;
}

static Engine::Ref<Engine::TextInput> FieldAt(Vector2 place) {
  const auto hits = EventSystem::HitsAt(place);
  return hits.empty() ? nullptr : hits[0]->FindAbove<Engine::TextInput>();
}
static bool IsOfTool(Vector2 place) {
  const auto hits = EventSystem::HitsAt(place);
  return !hits.empty() && hits[0]->FindAbove<PandrelIgnore>();
}

void PandrelRecorder::RecordInput() {
  if (Input::KeyWentDown("escape")) Add(PandrelCommandType::PressBackButtonCommand, {});
  if (Input::WentDown()) {
    _pressedAt = Input::PointerPosition();
    _pressTime = Engine::Time::UnscaledNow();
    _pressFrame = Engine::Time::Frame();
    _isIgnored = IsOfTool(_pressedAt);
    _pressed = {};
    _isTarget = TargetFinder::SetTargetAt(_pressedAt, _pressed);
  }
  if (!Input::WentUp() || _isIgnored) return;
  constexpr double longestTap = 0.3;  // in seconds; a longer press may have another effect than a tap
  const Vector2 end = Input::PointerPosition();
  const bool isSlow = Engine::Time::Frame() - _pressFrame < 3;  // few frames: the game was slow, the press wasn't long
  const bool isHeld = Engine::Time::UnscaledNow() - _pressTime > longestTap && !isSlow && !FieldAt(end);
  if (isHeld || (end - _pressedAt).Length() > float(EventSystem::Current()->DragThreshold)) {
    Add(PandrelCommandType::BeginDrag, TargetAt(_pressedAt));
    Add(PandrelCommandType::DragToPosition, TargetAt(end));
  } else if (_isTarget) {
    const bool isNamed = !_pressed.TargetText.empty();
    Add(isNamed ? PandrelCommandType::ClickTextElement : PandrelCommandType::ClickElement, _pressed);
    _input = FieldAt(end);
    _inputBefore = _input ? _input->Text() : "";
    _typed = _pressed;
  } else if (!EventSystem::IsOverUi(end)) {  // an object of the scenery may have received the tap
    Add(PandrelCommandType::ClickElement, TargetAt(end));
  }
}

static PandrelCommand::Pointer Command(PandrelCommandType type, const PandrelCommand& target) {
  const auto command = PandrelCommand::CreateCommand(type);
  command->TargetText = target.TargetText;
  command->TargetIndex = target.TargetIndex;
  // While a list is moving, the index would refer to another item.
  command->AwaitTargetStationary = target.TargetIndex > 0;
  command->TargetHierarchyPath = target.TargetHierarchyPath;
  command->SetLocalPosition(target.LocalPosition());
  command->CommandData = target.CommandData;
  return command;
}
static PandrelCommand::Pointer WaitFor(double seconds) {
  const auto wait = PandrelCommand::CreateCommand(PandrelCommandType::Wait);
  wait->SetTimeout(float(seconds));
  return wait;
}

void PandrelRecorder::Add(PandrelCommandType type, const PandrelCommand& target) {
  AddTyping();
  if (!_test) return;
  constexpr double longPause = 4, timeToComeIn = 5;  // seconds
  const double now = Engine::Time::UnscaledNow();
  const double pause = now - std::exchange(_lastTime, now);
  const auto command = Command(type, target);
  if (_test->RecordWaits()) {
    // the recording itself adds each pause
  } else if (command->TargetDisplayName().empty()) {  // without a target to wait for, the pause itself is recorded
    if (pause > _test->MinSecondsBetweenClicks()) _test->AddCommand(WaitFor(pause));
  } else if (pause > longPause && type != PandrelCommandType::PopulateInputField) {
    // The player may have waited for the target to appear, such as at the end of a battle. The extra wait is needed
    // because a new object may not react immediately.
    const auto coming = Command(PandrelCommandType::AwaitObjectActive, target);
    coming->SetTimeout(std::max(coming->Timeout(), float(pause * 2)));
    _test->AddCommand(coming);
    _test->AddCommand(WaitFor(std::min(pause, timeToComeIn)));
  }
  _test->AddCommand(command);
}

// Records the typed text. Called when the player does something else or the recording ends, since the text is complete
// by then.
void PandrelRecorder::AddTyping() {
  const auto input = std::exchange(_input, nullptr);
  if (!input || input->Text() == _inputBefore) return;
  _typed.CommandData = input->Text();
  Add(PandrelCommandType::PopulateInputField, _typed);
}

// Removes a tap on a text field directly before typing into it, since typing needs no tap.
void PandrelRecorder::PruneRedundantCommands(std::vector<PandrelCommand::Pointer>& commands) const {
  if (commands.size() < 2 || commands.back()->CommandType != PandrelCommandType::PopulateInputField) return;
  const auto tap = commands.end() - 2;
  if ((*tap)->IsUserInteraction() && (*tap)->TargetText == commands.back()->TargetText) commands.erase(tap);
}

}  // namespace Kestrix::Pandrel
