#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/render/Camera.h"
#include "sdk/qa/PandrelCommand.h"

namespace Kestrix::Pandrel {

// A recording of a player's actions that can be played again. Its commands are stored as plain records.
struct PandrelTest : Engine::DataAsset {
  static inline std::string Folder = "Assets/Samples/tours";
  static Engine::Ref<PandrelTest> Load(const std::string& name);  // from that folder; FileError
  static std::vector<std::string> Names();                        // of all recordings in that folder
  void Save(const std::string& name);  // to that folder; members with default values are left out

  static Engine::Ref<PandrelTest> Instantiate();  // a new one
  std::vector<PandrelCommand::Pointer> Commands;
  void InstantiateCommands();  // creates the commands from the records
  void HandleLoaded() { InstantiateCommands(); }
  void AddCommand(PandrelCommandType type) { AddCommand(PandrelCommand::CreateCommand(type)); }
  void AddCommand(const PandrelCommand::Pointer& command, const Engine::Ref<Engine::Camera>& camera = {});
  void AddTest();
  void AddAssertion();
  void RemoveCommand(int32_t index);  // throws OutOfRangeError
  std::string GetCustomSetting(const std::string&) const { return ""; }

  int32_t TestRepeatCount() const { return _testRepeatCount; }
  void SetTestRepeatCount(int32_t count) { _testRepeatCount = count; }
  bool RecordWaits() const { return _recordWaits; }
  void SetRecordWaits(bool isWanted) { _recordWaits = isWanted; }
  float MinSecondsBetweenClicks() const { return _minSecondsBetweenClicks; }
  std::vector<std::string> ShownStates;  // UI states that were shown; each belongs to one recording
  bool IsUnwrapped = false;              // the commands of nested recordings have been inserted

  static Engine::Event<PandrelTest&, PandrelCommand&>& OnCommandRecorded();

 private:
  std::vector<PandrelCommand::Pointer> _serializedCommands;
  bool _recordWaits = false;  // the pause before each command, too
  bool _preferButtonLabelClicks = true, _preferIndexedCollectionTargeting = false;
  float _minSecondsBetweenClicks = 0.81f;
  std::string _sceneName;
  bool _isPublicWrite = false;
  int32_t _testRepeatCount = 1;
  double _previousCommandTime = 0;
  DESCRIBED(PandrelTest)
};

}  // namespace Kestrix::Pandrel
