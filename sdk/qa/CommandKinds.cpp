// The table of the command types, with their names, whether they are actions of the player, and their implementations.

#include <filesystem>

#include "engine/core/Error.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "sdk/qa/PandrelCommand.h"
#include "sdk/qa/PandrelInput.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/TargetFinder.h"
#include "sdk/qa/TargetTags.h"

namespace Kestrix::Pandrel {

using Engine::EventSystem;
using Engine::Input;
using Engine::Vector2;
static constexpr int32_t Finger = PandrelRunnerInputModule::Finger;

// ---- Waiting

static bool WaitForTime(PandrelCommand& command) { return command.ElapsedRunDuration() >= command.Timeout(); }
static bool IsThere(PandrelCommand& command) { return bool(TargetFinder::Find(command).TargetObject); }
static bool IsGone(PandrelCommand& command) { return !IsThere(command); }
// Compares the target's position with that in the previous frame, and stores it for the next one.
static bool CheckStill(PandrelCommand& command, const Target& target) {
  const Vector2 before = std::exchange(command.SeenAt, target.Place);
  return target.TargetObject && !command.IsFirstStep && before == target.Place;
}
static bool HasStopped(PandrelCommand& command) { return CheckStill(command, TargetFinder::Find(command)); }

// ---- Touching

static Engine::Ref<Engine::IClickHandler> HandlerAt(Vector2 place) {
  const auto hits = EventSystem::HitsAt(place);
  return hits.empty() ? nullptr : hits[0]->FindAbove<Engine::IClickHandler>();
}
// False if a moving object, such as a list that scrolls to the player's own row, will have left this place when the tap
// ends two frames later.
static bool StaysBelowTap(Vector2 place, Vector2 wayPerFrame) {
  return HandlerAt(place - wayPerFrame * 2) == HandlerAt(place);
}

// Returns the command's target as soon as it can be touched.
static Target FindReady(PandrelCommand& command) {
  const Target target = TargetFinder::Find(command);
  const Vector2 way = target.Place - command.SeenAt;
  const bool isStill = CheckStill(command, target);
  if (!target.TargetObject) return {};
  if (!isStill && (command.AwaitTargetStationary || !StaysBelowTap(target.Place, way))) return {};
  // Some animations disable the buttons for a moment. The player has waited for that, so the tool does, too. Other
  // buttons remain disabled.
  constexpr float longestCelebration = 3;  // seconds
  if (TargetFinder::IsDisabledAt(target.Place) && command.SecondsDisabled < longestCelebration) {
    command.SecondsDisabled += Engine::Time::UnscaledDelta();
    return {};
  }
  const auto delay = target.TargetObject->FindAbove<AutomationDelayer>();
  if (delay && command.ElapsedRunDuration() < delay->SecondsToWaitBeforeInteraction()) return {};
  PandrelInteractionInterceptor::RaiseInterceptBeforeInteraction(target.TargetObject);
  return target;
}

// A command without a named target refers to a position on the screen, such as an object of the scenery without text.
static bool IsNameless(const PandrelCommand& command) { return command.TargetDisplayName().empty(); }
static Vector2 PlaceOf(const PandrelCommand& command) {
  const auto& device = Engine::Device();
  return {command.LocalPositionX * float(device.ScreenWidth), command.LocalPositionY * float(device.ScreenHeight)};
}

static bool Press(PandrelCommand& command) {
  if (PandrelTestRunner::IsTapAllowed && !PandrelTestRunner::IsTapAllowed()) return false;
  const Target target = IsNameless(command) ? Target{{}, PlaceOf(command)} : FindReady(command);
  if (!IsNameless(command) && !target.TargetObject) return false;
  const bool isTap = command.CommandType != PandrelCommandType::BeginDrag;
  if (isTap && target.TargetObject && PandrelTestRunner::CustomClickHandler(target.TargetObject)) return true;
  Input::Press(target.Place, Finger);
  if (isTap) Input::Release(Finger);
  return true;
}

static bool Type(PandrelCommand& command) {
  const Target target = FindReady(command);
  if (!target.TargetObject) return false;
  const auto input = target.TargetObject->FindAbove<Engine::TextInput>();
  if (!input) throw Engine::MissingError("The target has no text input.");
  input->SetText("", true);
  input->Type(command.CommandData);
  return true;
}

// Drags for a moment, then holds still before releasing: a list released while moving would coast a little differently
// each time.
static bool DragTo(PandrelCommand& command, Vector2 end) {
  constexpr float duration = 0.2f;
  const auto press = Engine::EventSystem::LastEvent(Finger);
  if (!press) throw Engine::InvalidOperationError("Nothing is being dragged.");
  const float way = std::min(command.ElapsedRunDuration() / duration, 1.0f);
  Input::Move(press->PressPosition + (end - press->PressPosition) * way, Finger);
  if (command.ElapsedRunDuration() < duration * 2) return false;
  Input::Release(Finger);
  return true;
}
static bool DragToPosition(PandrelCommand& command) { return DragTo(command, PlaceOf(command)); }
static bool Drop(PandrelCommand& command) {
  const Target target = TargetFinder::Find(command);
  return target.TargetObject && DragTo(command, target.Place);
}

static bool PressBack(PandrelCommand&) {
  if (PandrelTestRunner::IsTapAllowed && !PandrelTestRunner::IsTapAllowed()) return false;
  Input::PressKey("escape");
  return true;
}

// ---- Commands outside the interface

static bool Cheat(PandrelCommand& command) {
  using Interop = PandrelCheatCommandInterop;
  if (command.IsFirstStep) {
    Interop::Reset();
    if (!Interop::CheatCommandHandler(command.CommandData))
      throw Engine::ArgumentError("The game doesn't accept this command.");
  }
  return !Interop::WaitForCheatToFinish || Interop::CheatFinished;
}

void CommandKind::TakeScreenshot(const std::string& name) {
  const std::string& folder = PandrelTestRunner::PictureFolder;
  if (folder.empty()) return;
  std::filesystem::create_directories(folder);
  Engine::Bridge::Call("Screen.Save", {Engine::Files::Inside(folder, name + ".png")});
}
static bool TakeScreenshot(PandrelCommand& command) {
  CommandKind::TakeScreenshot(command.CommandData);
  return true;
}

// ---- The table

using Is = PandrelCommandType;
static constexpr CommandKind _kinds[] = {
    {Is::AwaitObjectActive, "Await Enabled", false, &IsThere},
    {Is::AwaitObjectInactive, "Await Disabled", false, &IsGone},
    {Is::ClickElement, "Click", true, &Press},
    {Is::ClickTextElement, "Click Labeled Object", true, &Press},
    {Is::PopulateInputField, "Type {0}", true, &Type},
    {Is::Wait, "Wait", false, &WaitForTime},
    {Is::AwaitObjectStationary, "Await Stationary", true, &HasStopped},
    {Is::ExecuteTest, "Execute Test {1}", true, nullptr},  // the runner inserts the commands of the other recording
    {Is::BeginDrag, "Drag", true, &Press},
    {Is::Drop, "Drop", true, &Drop},
    {Is::CheatCommand, "Cheat \"{0}\"", true, &Cheat},
    {Is::ClickNativeTextElement, "Click Native Text \"{2}\"", true, nullptr},
    {Is::ClickNativeCloseOverlay, "Click Native Close Overlay", true, nullptr},
    {Is::DragSlider, "Drag Slider", true, nullptr},
    {Is::CustomObjectCommand, "Custom SceneObject", true, nullptr},
    {Is::CustomMethodCommand, "Invoke {3}", true, nullptr},
    {Is::AssertCommand, "Assert {0}", false, nullptr},
    {Is::DragToPosition, "Drag", true, &DragToPosition},
    {Is::ValidateText, "Analyze Text Value", true, nullptr},
    {Is::TakeScreenShot, "Take Screenshot \"{0}\"", false, &TakeScreenshot},
    {Is::PublishVariable, "", true, nullptr},
    {Is::ClickTextNativeCommand, "ClickTextNativeCommand: \" \"{0}\"", false, nullptr},
    {Is::SingleTapNativeCommand, "Single Tap Native: \" \"{0}\"", false, nullptr},
    {Is::DoubleTapNativeCommand, "Double Tap Native: \" \"{0}\"", false, nullptr},
    {Is::PressBackButtonCommand, "PressBackButtonNative: \" \"{0}\"", false, &PressBack},
};

const CommandKind* CommandKind::Find(PandrelCommandType type) {
  const auto found = std::ranges::find(_kinds, type, &CommandKind::Type);
  return found == std::end(_kinds) ? nullptr : &*found;
}

}  // namespace Kestrix::Pandrel
