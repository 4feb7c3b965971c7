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
// Numbers in older recordings, names in ours. 0: a plain record.
ENUM(PandrelCommandType, AwaitObjectActive = 1, AwaitObjectInactive = 2, ClickElement = 3, ClickTextElement = 4,
     PopulateInputField = 5, Wait = 6, AwaitObjectStationary = 7, ExecuteTest = 8, BeginDrag = 9, Drop = 10,
     CheatCommand = 11, ClickNativeTextElement = 12, ClickNativeCloseOverlay = 13, DragSlider = 14, ClickWidget = 15,
     ClickTextWidget = 16, PopulateNguiInputField = 17, CustomObjectCommand = 18, CustomMethodCommand = 19,
     AssertCommand = 20, DragToPosition = 21, ValidateText = 22, TakeScreenShot = 23, PublishVariable = 24,
     ClickTextNativeCommand = 25, SingleTapNativeCommand = 26, DoubleTapNativeCommand = 27,
     PressBackButtonCommand = 28);

// What a recording keeps of a command.
struct StoredCommand {
  std::string TargetPath, TargetText;  // Panel/Button; what it reads, or the name of a picture
  std::shared_ptr<HierarchyPath> TargetHierarchyPath;
  PandrelCommandType CommandType{};
  std::string CommandData;  // the text to type, the cheat, the picture's name
  std::string TargetAutomationId, TargetNamedTag;
  int32_t TargetIndex = 0;  // of several such targets, from 1; 0: the first
  bool AwaitTargetStationary = false, AwaitTargetVisible = true, IsRequired = true;
  std::string ImageId, TestIdToExecute, TestNameToExecute;
  float LocalPositionX = 0, LocalPositionY = 0, LocalPositionZ = 0;  // instead of a target: 0..1 of the screen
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
  // Only one of these two answers to a failure holds.
  int32_t NumberOfCommandsToSkipOnFailure() const { return _numberOfCommandsToSkipOnFailure; }
  void SetNumberOfCommandsToSkipOnFailure(int32_t count);
  bool SucceedImmediatelyOnFailure() const { return _succeedImmediatelyOnFailure; }
  void SetSucceedImmediatelyOnFailure(bool succeeds);

 protected:
  float _timeout = 30;
  int32_t _numberOfCommandsToSkipOnFailure = 0;
  bool _succeedImmediatelyOnFailure = false;
};

// One thing that a recording does or waits for. What there is to its type stands in a table (CommandKinds.cpp).
struct PandrelCommand : Engine::Object, StoredCommand {
  using Pointer = std::shared_ptr<PandrelCommand>;

  Engine::Event<PandrelCommand&, PandrelCommandStatus> OnStatusChanged;
  Engine::Event<const std::string&, Engine::Ref<Engine::SceneObject>> OnProgressChanged;
  Pointer Parent;      // the one that has this one's recording played; null in the outermost
  int32_t Index = -1;  // in its recording

  static Pointer CreateCommand(PandrelCommandType type);
  static Pointer Instantiate(const PandrelCommand& record);  // what it is by its type
  Pointer Instantiate() const { return Instantiate(*this); }
  static void RegisterCustomCommandCreator(PandrelCommandType type, Engine::Callback<Pointer()> creator);
  static void Clone(const PandrelCommand& from, PandrelCommand& to);  // not how it has fared
  PandrelCommand ToSerializableBase() const;

  // A command of the game's own, which a creator brings, may answer these otherwise.
  virtual std::string CommandName() const;
  virtual std::string TargetDisplayName() const;
  virtual bool IsUserInteraction() const;
  virtual Engine::Routine Execute();  // until it is done, or its time is over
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
  bool IsFirstStep = true;           // of Execute
  Engine::Vector2 SeenAt;            // where its target was a frame ago
  float SecondsDisabled = 0;         // for which its target was seen so

 private:
  bool Step();

  const CommandKind* _kind = nullptr;  // none: a plain record
  float _startRunTime = 0;
  std::string _progressMessage;
  PandrelCommandStatus _status = PandrelCommandStatus::Waiting;
  DESCRIBED(PandrelCommand)
};

struct CommandKind {
  PandrelCommandType Type;
  // {0} its data, {1} the recording that it plays, {2} its target's text, {3} the method that it calls
  const char* Name;
  bool IsUserInteraction;
  bool (*Do)(PandrelCommand&);  // asked once a frame until it is done; an error ends it. None: done at once

  static const CommandKind* Find(PandrelCommandType type);  // null: only the plain record
  static void TakePicture(const std::string& name);         // into the runner's folder
};

// What the game tells of steps that it takes itself.
struct CustomObjectCommand {
  static void NotifyCommandExecuted(const std::string& methodName);
};
struct CustomMethodCommand {
  using CustomMethodDelegate = Engine::Callback<bool(const std::string&)>;
  static void RegisterCustomMethodHandler(const std::string&, const CustomMethodDelegate&) {}  // nobody calls them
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
