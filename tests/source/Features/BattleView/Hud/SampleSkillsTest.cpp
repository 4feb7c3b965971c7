// The skills of the sample's heroes, as their players know them.
#include <filesystem>

#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Battle/DataImport/SkillRecords.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Features/Characters/SkillIconSetup.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "tests/support/HudStage.h"

namespace Quib {
namespace {

struct SampleSkillsTest : SpokenHudStage {};

// Reports what a new skill still lacks.
TEST_F(SampleSkillsTest, EachSampleSkillHasTextsAndIconsAndIsUsed) {
  std::string game, behaviours;  // the sample's data in one text, and how heroes fight by themselves
  for (const auto& file : std::filesystem::recursive_directory_iterator("Assets/Samples")) {
    const std::string path = file.path();
    if (path.ends_with(".json")) (path.ends_with("_ai.json") ? behaviours : game) += Engine::Files::ReadText(path);
  }
  const auto colours = SkillIconSetup::GetSkillIconSetup(ESkillIconSetupType::HudButtons);
  for (const std::string& hero : Battle::BattleDataFolder("Assets/Samples/battle").GetCharacters()) {
    const std::string skills = Engine::Files::ReadText("Assets/Samples/battle/ac_" + hero + ".json");
    for (const auto& skill :
         Battle::EngineJsonParserWrapper::Instance()->FromJson<Battle::JsonSkillFile>(skills).SkillList) {
      const std::string &id = skill.SkillId, &icon = skill.IconAsset;
      for (const std::string& text :
           {GetSkillName(id, skill.SkillVersion), GetSkillDescription(id, skill.SkillVersion)}) {
        EXPECT_FALSE(text.starts_with("skill_")) << "There is no text " << text;
      }
      EXPECT_NE(game.find(id), game.rfind(id)) << "Nobody has " << id;
      if (skill.SkillType == "on tap") {
        EXPECT_NE(behaviours.find('"' + id + '"'), std::string::npos) << "Nobody who fights by himself uses " << id;
      }
      if (icon.empty()) continue;
      EXPECT_TRUE(std::filesystem::exists("Assets/UI/Icons/Skills/" + icon + ".svg")) << "There is no picture " << icon;
      EXPECT_EQ(colours->GetIconSetup(icon).Name, icon) << "There is no colour behind it.";
    }
  }
}

}  // namespace
}  // namespace Quib
