#include "sdk/qa/PandrelCommand.h"

#include <cmath>
#include <map>

#include "engine/core/Frame.h"
#include "engine/core/Text.h"

namespace Kestrix::Pandrel {

// The members have other names in files.
const Engine::Type PandrelCommand::OwnType(
    std::type_identity<PandrelCommand>(), Engine::DescriptionOf<Engine::Object>(), [](Engine::Type& type) {
      using Own = PandrelCommand;
      type.Add<Own, &Own::TargetPath>("_targetPath");
      type.Add<Own, &Own::TargetText>("_targetText");
      type.Add<Own, &Own::TargetHierarchyPath>("_targetHierarchyPath");
      type.Add<Own, &Own::_timeout>("_timeout");
      type.Add<Own, &Own::CommandType>("_commandType");
      type.Add<Own, &Own::CommandData>("_commandData");
      type.Add<Own, &Own::TargetAutomationId>("_targetAutomationId");
      type.Add<Own, &Own::TargetIndex>("_targetIndex");
      type.Add<Own, &Own::TargetNamedTag>("_targetNamedTag");
      type.Add<Own, &Own::AwaitTargetStationary>("_awaitTargetStationary");
      type.Add<Own, &Own::AwaitTargetVisible>("_awaitTargetVisible");
      type.Add<Own, &Own::IsRequired>("_isRequired");
      type.Add<Own, &Own::ImageId>("_imageId");
      type.Add<Own, &Own::TestIdToExecute>("_testIdToExecute");
      type.Add<Own, &Own::TestNameToExecute>("_testNameToExecute");
      type.Add<Own, &Own::LocalPositionX>("_localPositionX");
      type.Add<Own, &Own::LocalPositionY>("_localPositionY");
      type.Add<Own, &Own::LocalPositionZ>("_localPositionZ");
      type.Add<Own, &Own::OriginalTargetName>("_originalTargetName");
      type.Add<Own, &Own::StrictTargeting>("_strictTargeting");
      type.Add<Own, &Own::CameraName>("_cameraName");
      type.Add<Own, &Own::RestartAppBeforeThisCommand>("_restartAppBeforeThisCommand");
      type.Add<Own, &Own::SuppressFpsCollection>("_suppressFpsCollection");
      type.Add<Own, &Own::AutoCloseNativePopups>("_autoCloseNativePopups");
      type.Add<Own, &Own::_numberOfCommandsToSkipOnFailure>("_numberOfCommandsToSkipOnFailure");
      type.Add<Own, &Own::_succeedImmediatelyOnFailure>("_succeedImmediatelyOnFailure");
    });
DESCRIBE(PublishVariableCommandData, void, memberName, memberType, assembly, isPrivate, singletonMemberName,
         publishedVariableName, instanceType);

static std::map<PandrelCommandType, Engine::Callback<PandrelCommand::Pointer()>> _customCommandCreators;
static std::map<std::string, bool> _executions;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  _customCommandCreators.clear();
  _executions.clear();
});

void CustomObjectCommand::NotifyCommandExecuted(const std::string& methodName) { _executions[methodName] = true; }

// ---- Stored fields

void StoredCommand::SetTimeout(float seconds) { _timeout = std::nearbyint(seconds * 10) / 10; }
void StoredCommand::SetNumberOfCommandsToSkipOnFailure(int32_t count) {
  _numberOfCommandsToSkipOnFailure = count;
  if (count != 0) _succeedImmediatelyOnFailure = false;
}
void StoredCommand::SetSucceedImmediatelyOnFailure(bool succeeds) {
  _succeedImmediatelyOnFailure = succeeds;
  if (succeeds) _numberOfCommandsToSkipOnFailure = 0;
}

PandrelCommand::Pointer PandrelCommand::CreateCommand(PandrelCommandType type) {
  auto command = std::make_shared<PandrelCommand>();
  command->_kind = CommandKind::Find(type);
  if (command->_kind) command->CommandType = type;
  return command;
}

void PandrelCommand::RegisterCustomCommandCreator(PandrelCommandType type, Engine::Callback<Pointer()> creator) {
  _customCommandCreators[type] = std::move(creator);
}

PandrelCommand::Pointer PandrelCommand::Instantiate(const PandrelCommand& record) {
  Pointer command;
  const auto creator = _customCommandCreators.find(record.CommandType);
  if (creator != _customCommandCreators.end()) command = creator->second();
  if (!command) command = CreateCommand(record.CommandType);
  Clone(record, *command);
  return command;
}

void PandrelCommand::Clone(const PandrelCommand& from, PandrelCommand& to) {
  const StoredCommand record = from;  // copied, since `to` may be the same object
  static_cast<StoredCommand&>(to) = record;
  to.SetTimeout(record.Timeout());
  to.SetNumberOfCommandsToSkipOnFailure(record.NumberOfCommandsToSkipOnFailure());
  to.SetSucceedImmediatelyOnFailure(record.SucceedImmediatelyOnFailure());
  to.Index = from.Index;
  to.Parent = from.Parent;
}

PandrelCommand PandrelCommand::ToSerializableBase() const {
  PandrelCommand record;
  Clone(*this, record);
  record.Parent = nullptr;
  return record;
}

// ---- Names

static std::string Quoted(const std::string& text) { return "\"" + text + "\""; }

std::string PandrelCommand::CommandName() const {
  if (!_kind) return "";
  const std::string method = CommandData.substr(0, CommandData.find(';'));
  return Engine::Format(_kind->Name, CommandData, TestNameToExecute, TargetText, method);
}

bool PandrelCommand::IsUserInteraction() const { return !_kind || _kind->IsUserInteraction; }

static std::string DescribeTarget(const PandrelCommand& command) {
  const std::string& name = command.OriginalTargetName;
  const std::string addition = name.empty() ? "" : " (" + name + ")";
  if (!command.TargetAutomationId.empty()) return "Automation Tagged" + addition;
  if (!command.TargetNamedTag.empty()) return "Named Tag " + Quoted(command.TargetNamedTag) + addition;
  if (command.TargetHierarchyPath && command.TargetHierarchyPath->Depth() > 0) {
    return "Hierarchy Path " + command.TargetHierarchyPath->ToString();
  }
  if (!command.TargetPath.empty()) return "Path " + command.TargetPath;
  return command.TargetText.empty() ? "" : "Element labeled " + Quoted(command.TargetText);
}

std::string PandrelCommand::TargetDisplayName() const {
  const bool isText = _kind && _kind->Type == PandrelCommandType::ClickTextElement;
  std::string name = isText ? "Text " + Quoted(TargetText) : DescribeTarget(*this);
  if (TargetIndex >= 1) name += (isText ? " index " : " at collection index ") + std::to_string(TargetIndex);
  return name;
}

// ---- Status

void PandrelCommand::SetStatus(PandrelCommandStatus status) {
  if (status == _status) return;
  _status = status;
  OnStatusChanged.Raise(*this, status);
}
void PandrelCommand::HandleNativeCommandResult(bool succeeded) {
  SetStatus(succeeded ? PandrelCommandStatus::Success : PandrelCommandStatus::Failure);
}
void PandrelCommand::SetProgressMessage(const std::string& message, Engine::Ref<Engine::SceneObject> target) {
  _progressMessage = message;
  OnProgressChanged.Raise(message, target);
}

void PandrelCommand::PrepareToExecute() { _startRunTime = float(Engine::Time::UnscaledNow()); }
float PandrelCommand::ElapsedRunDuration() const { return float(Engine::Time::UnscaledNow()) - _startRunTime; }

Engine::Routine PandrelCommand::Execute() {
  if (!_kind || !_kind->Do) co_return;
  PrepareToExecute();
  IsFirstStep = true;
  SecondsDisabled = 0;
  SetStatus(PandrelCommandStatus::Running);
  while (!Step()) co_await Engine::NextFrame();
}

bool PandrelCommand::Step() {  // returns true when it has ended
  try {
    if (_kind->Do(*this)) {
      HandleNativeCommandResult(true);
    } else if (ElapsedRunDuration() > Timeout()) {
      LogFailureReason("Timeout after " + Engine::Format("{0}", Timeout()) + " s.");
      HandleNativeCommandResult(false);
    }
  } catch (const std::exception& error) {
    LogFailureReason(error.what());
    HandleNativeCommandResult(false);
  }
  IsFirstStep = false;
  return Status() != PandrelCommandStatus::Running;
}

}  // namespace Kestrix::Pandrel
