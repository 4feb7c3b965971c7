#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "sdk/qa/HierarchyPath.h"

namespace Kestrix::Pandrel {

struct CommandKind;

ENUM(PandrelCommandStatus, Waiting, Running, Success, Failure);
// Older recordings store the numbers, new ones the names. 0: a plain record.
ENUM(PandrelCommandType, AwaitObjectActive = 1, AwaitObjectInactive = 2, ClickElement = 3, ClickTextElement = 4,
     PopulateInputField = 5, Wait = 6, AwaitObjectStationary = 7, ExecuteTest = 8, BeginDrag = 9, Drop = 10,
     CheatCommand = 11, ClickNativeTextElement = 12, ClickNativeCloseOverlay = 13, DragSlider = 14, ClickWidget = 15,
     ClickTextWidget = 16, PopulateNguiInputField = 17, CustomObjectCommand = 18, CustomMethodCommand = 19,
     AssertCommand = 20, DragToPosition = 21, ValidateText = 22, TakeScreenShot = 23, PublishVariable = 24,
     ClickTextNativeCommand = 25, SingleTapNativeCommand = 26, DoubleTapNativeCommand = 27,
     PressBackButtonCommand = 28);

// The part of a command that is stored in a recording.
struct StoredCommand {
  std::string TargetPath, TargetText;  // a path such as Panel/Button; the visible text, or the name of a picture
  std::shared_ptr<HierarchyPath> TargetHierarchyPath;
  PandrelCommandType CommandType{};
  std::string CommandData;  // the text to type, the cheat, the picture's name
  std::string TargetAutomationId, TargetNamedTag;
  int32_t TargetIndex = 0;  // selects one of several matching targets, counted from 1; 0: the first
  bool AwaitTargetStationary = false, AwaitTargetVisible = true, IsRequired = true;
  std::string ImageId, TestIdToExecute, TestNameToExecute;
  // Position on the screen, 0..1, used instead of a target.
  float LocalPositionX = 0, LocalPositionY = 0, LocalPositionZ = 0;
  std::string OriginalTargetName;
  bool StrictTargeting = false;
  std::string CameraName;
  bool RestartAppBeforeThisCommand = false, SuppressFpsCollection = false, AutoCloseNativePopups = true;

  Engine::Vector3 LocalPosition() const { return {LocalPositionX, LocalPositionY, LocalPositionZ}; }
  void SetLocalPosition(Engine::Vector3 place) {
    LocalPositionX = place.X, LocalPositionY = place.Y, LocalPositionZ = place.Z;
  }
  float Timeout() const { return _timeout; }
  void SetTimeout(float seconds);  // to one decimal, halves to the even digit
  // Two alternative reactions to a failure; setting one resets the other.
  int32_t NumberOfCommandsToSkipOnFailure() const { return _numberOfCommandsToSkipOnFailure; }
  void SetNumberOfCommandsToSkipOnFailure(int32_t count);
  bool SucceedImmediatelyOnFailure() const { return _succeedImmediatelyOnFailure; }
  void SetSucceedImmediatelyOnFailure(bool succeeds);

 protected:
  float _timeout = 30;
  int32_t _numberOfCommandsToSkipOnFailure = 0;
  bool _succeedImmediatelyOnFailure = false;
};

// One step of a recording: an action or a condition to wait for. The implementations are in a table (CommandKinds.cpp).
struct PandrelCommand : Engine::Object, StoredCommand {
  using Pointer = std::shared_ptr<PandrelCommand>;

  Engine::Event<PandrelCommand&, PandrelCommandStatus> OnStatusChanged;
  Engine::Event<const std::string&, Engine::Ref<Engine::SceneObject>> OnProgressChanged;
  Pointer Parent;      // the command that plays this one's recording; null at the top level
  int32_t Index = -1;  // within its recording

  static Pointer CreateCommand(PandrelCommandType type);
  static Pointer Instantiate(const PandrelCommand& record);  // creates the command for the record's type
  Pointer Instantiate() const { return Instantiate(*this); }
  static void RegisterCustomCommandCreator(PandrelCommandType type, Engine::Callback<Pointer()> creator);
  static void Clone(const PandrelCommand& from, PandrelCommand& to);  // without the status
  PandrelCommand ToSerializableBase() const;

  // Custom commands of the game, created by a registered function, may override these.
  virtual std::string CommandName() const;
  virtual std::string TargetDisplayName() const;
  virtual bool IsUserInteraction() const;
  virtual Engine::Routine Execute();  // ends when the command is done or has timed out
  virtual void HandleNativeCommandResult(bool succeeded);

  PandrelCommandStatus Status() const { return _status; }
  void SetStatus(PandrelCommandStatus status);
  std::string ProgressMessage() const { return _progressMessage; }
  void SetProgressMessage(const std::string& message, Engine::Ref<Engine::SceneObject> target = {});
  void SetVerboseProgressMessage(const std::string& message, Engine::Ref<Engine::SceneObject> target = {}) {
    SetProgressMessage(message, target);
  }
  void LogFailureReason(const std::string& message) { SetProgressMessage(message); }
  void PrepareToExecute();
  float ElapsedRunDuration() const;  // seconds
  bool IsFirstStep = true;           // true in the first call by Execute
  Engine::Vector2 SeenAt;            // position of the target in the previous frame
  float SecondsDisabled = 0;         // how long the target has been disabled

 private:
  bool Step();

  const CommandKind* _kind = nullptr;  // null for a plain record
  float _startRunTime = 0;
  std::string _progressMessage;
  PandrelCommandStatus _status = PandrelCommandStatus::Waiting;
  DESCRIBED(PandrelCommand)
};

struct CommandKind {
  PandrelCommandType Type;
  // {0} is the command's data, {1} the recording to play, {2} the target's text, {3} the method to call
  const char* Name;
  bool IsUserInteraction;
  // Called once per frame until it returns true; an exception means failure. Null: nothing to do.
  bool (*Do)(PandrelCommand&);

  static const CommandKind* Find(PandrelCommandType type);  // null for a type that isn't in the table
  static void TakeScreenshot(const std::string& name);      // into the runner's folder
};

// Receives notifications from the game about steps that it runs itself; they have no effect.
struct CustomObjectCommand {
  static void NotifyCommandExecuted(const std::string& methodName);
};
struct CustomMethodCommand {
  using CustomMethodDelegate = Engine::Callback<bool(const std::string&)>;
  static void RegisterCustomMethodHandler(const std::string&, const CustomMethodDelegate&) {}  // never called
};
struct PandrelAssertion {
  static bool Assert(const std::string&) { return true; }
};

ENUM(InstanceType, Static, SceneComponent, Singleton, Tagged);
struct PublishVariableCommandData {
  std::string memberName, memberType, assembly;
  bool isPrivate = false;
  std::string singletonMemberName, publishedVariableName;
  InstanceType instanceType = InstanceType::Static;
  RECORD(PublishVariableCommandData)
};

}  // namespace Kestrix::Pandrel
