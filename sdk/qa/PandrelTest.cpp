#include "sdk/qa/PandrelTest.h"

#include <filesystem>

#include "engine/assets/Resources.h"
#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelRecorder.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelTest, Engine::DataAsset, _serializedCommands, _recordWaits, _preferButtonLabelClicks,
         _preferIndexedCollectionTargeting, _minSecondsBetweenClicks, _sceneName, _isPublicWrite, _testRepeatCount);

static const Engine::ApplicationPart _part(Engine::ApplicationPart::Place::Game, nullptr,
                                           [] { PandrelTest::OnCommandRecorded().Clear(); });

Engine::Event<PandrelTest&, PandrelCommand&>& PandrelTest::OnCommandRecorded() {
  static Engine::Event<PandrelTest&, PandrelCommand&> event;
  return event;
}

// ---- Files

Engine::Ref<PandrelTest> PandrelTest::Load(const std::string& name) {
  const std::string path = Engine::Files::Inside(Folder, name + ".asset");
  const auto test = Engine::Resources::Read<PandrelTest>(Engine::Files::ReadText(path));
  if (!test) throw Engine::FormatError("This is no recording.", path);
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

static std::string TextOf(const PandrelCommand& command) {
  PandrelCommand record = command.ToSerializableBase();
  PandrelCommand plain;
  Engine::Any told;
  told.Set("_commandType", Engine::EnumName(record.CommandType));
  for (const Engine::Field* field : PandrelCommand::OwnType.Fields()) {
    const Engine::Any value = field->Get(static_cast<Engine::Object*>(&record));
    const Engine::Any usual = field->Get(static_cast<Engine::Object*>(&plain));
    if (field->Name == "_commandType" || Engine::Json::Write(value) == Engine::Json::Write(usual)) continue;
    told.Set(field->Name, value);
  }
  return Engine::Json::Write(told);
}

void PandrelTest::Save(const std::string& name) {
  std::string text = "{ \"type\": \"PandrelTest\", \"_serializedCommands\": [";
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
