#include "sdk/qa/PandrelTest.h"

#include <filesystem>

#include "engine/assets/Resources.h"
#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelRecorder.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelTest, Engine::DataAsset, ShownStates, _serializedCommands, _recordWaits, _preferButtonLabelClicks,
         _preferIndexedCollectionTargeting, _minSecondsBetweenClicks, _sceneName, _isPublicWrite, _testRepeatCount);

static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { PandrelTest::OnCommandRecorded().Clear(); });

Engine::Event<PandrelTest&, PandrelCommand&>& PandrelTest::OnCommandRecorded() {
  static Engine::Event<PandrelTest&, PandrelCommand&> event;
  return event;
}

// ---- Files

Engine::Ref<PandrelTest> PandrelTest::Load(const std::string& name) {
  const std::string path = Engine::Files::Inside(Folder, name + ".asset");
  const auto test = Engine::Resources::Read<PandrelTest>(Engine::Files::ReadText(path));
  if (!test) throw Engine::FormatError("This file isn't a recording.", path);
  test->Name = name;
  return test;
}

std::vector<std::string> PandrelTest::Names() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(Folder)) {
    if (file.path().extension() == ".asset") names.push_back(file.path().stem());
  }
  std::ranges::sort(names);
  return names;
}

// Writes only the members that differ from those of a new record. The caller writes the member `skipped` itself.
template <class T>
static std::string TextOf(T& record, const std::string& begin, std::string_view skipped) {
  T plain;
  std::string text = begin;
  for (const Engine::Field* field : T::OwnType.Fields()) {
    const std::string value = Engine::Json::Write(field->Get(static_cast<Engine::Object*>(&record)));
    const std::string usual = Engine::Json::Write(field->Get(static_cast<Engine::Object*>(&plain)));
    if (field->Name != skipped && value != usual) text += ",\"" + std::string(field->Name) + "\":" + value;
  }
  return text;
}
static std::string TextOf(const PandrelCommand& command) {
  PandrelCommand record = command.ToSerializableBase();
  return TextOf(record, "{\"_commandType\":" + Engine::Json::Write(Engine::EnumName(record.CommandType)),
                "_commandType") +
         "}";
}

void PandrelTest::Save(const std::string& name) {
  std::string text =
      TextOf(*this, "{ \"type\": \"PandrelTest\"", "_serializedCommands") + ", \"_serializedCommands\": [";
  for (const auto& command : Commands) text += (command == Commands[0] ? "\n  " : ",\n  ") + TextOf(*command);
  Engine::Files::Write(Engine::Files::Inside(Folder, name + ".asset"), text + "\n] }\n");
}

// ---- Commands

Engine::Ref<PandrelTest> PandrelTest::Instantiate() {
  const auto test = Engine::CreateAsset<PandrelTest>();
  test->_previousCommandTime = Engine::Time::UnscaledNow();
  return test;
}

void PandrelTest::InstantiateCommands() {
  Commands.clear();
  for (const auto& record : _serializedCommands) Commands.push_back(record->Instantiate());
}

void PandrelTest::AddCommand(const PandrelCommand::Pointer& command, const Engine::Ref<Engine::Camera>& camera) {
  const double now = Engine::Time::UnscaledNow();
  const double pause = now - std::exchange(_previousCommandTime, now);
  if (_recordWaits) {
    Commands.push_back(PandrelCommand::CreateCommand(PandrelCommandType::Wait));
    Commands.back()->SetTimeout(float(pause));
  }
  if (camera) command->CameraName = camera->Owner().Name;
  Commands.push_back(command);
  if (const auto recorder = PandrelRecorder::Instance(); recorder && Engine::Device().IsPlaying) {
    recorder->PruneRedundantCommands(Commands);
  }
  OnCommandRecorded().Raise(*this, *command);
}

void PandrelTest::AddTest() {
  const auto command = PandrelCommand::CreateCommand(PandrelCommandType::ExecuteTest);
  command->SetTimeout(1);
  AddCommand(command);
}
void PandrelTest::AddAssertion() {
  const auto command = PandrelCommand::CreateCommand(PandrelCommandType::AssertCommand);
  command->SetTimeout(1);
  AddCommand(command);
}

void PandrelTest::RemoveCommand(int32_t index) {
  if (index < 0 || size_t(index) >= Commands.size())
    throw Engine::OutOfRangeError("There is no such command.", "index");
  Commands.erase(Commands.begin() + index);
}

}  // namespace Kestrix::Pandrel
