#pragma once

#include "engine/assets/Bundle.h"
#include "source/Game/BattleData/BattleDataImporter.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// A game package that contains the battle data: the sample files and whatever the test adds.
struct BattleContent {
  TestFolder Folder;
  BattleDataImporter::Assets Assets;

  explicit BattleContent(const std::string& jsonFolder = "Assets/Samples/battle")
      : Assets(BattleDataImporter::Import(jsonFolder, Folder.Path + "/assets")) {
    Pack();
  }
  void Pack() const {
    Engine::Bundle::Pack(Package() + "/stats/staticcontent/statsbundle", Assets.Stats);
    Engine::Bundle::Pack(Package() + "/skills/staticcontent/skillbundle", Assets.Skills);
  }
  std::string Package() const { return Folder.Path + "/shipped"; }
};

}  // namespace Quib
