/*
 * Checks how battle data in text form becomes numbers and rows. One test imports a stats file from
 * a folder of its own, one turns named global multipliers into an array indexed by enumerator, and
 * one reads a sheet with numbered columns and writes it back. The tests share no state and build
 * their input inline.
 */
#include <gtest/gtest.h>

#include "engine/core/Json.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Game/BattleData/BattleDataImporter.h"
#include "source/Game/BattleData/GlobalDataAsset.h"
#include "source/Game/BattleData/StatsDataAsset.h"
#include "source/Game/BattleData/Unused/RawJsonStatsData.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

TEST(DataAssetsTest, NumbersOutsideTheRangeAreRejected) {
  // The first part of cf(a,b) has to fit in a signed 32-bit integer. Both limits, 2147483647 and
  // -2147483648, are accepted, while 3000000000 is rejected.
  const std::vector<std::pair<std::string, bool>> cases{
      {"cf(2147483647,-6)", true}, {"cf(-2147483648,0)", true}, {"cf(3000000000,0)", false}};
  for (const auto& [number, isKept] : cases) {
    TestFolder folder;
    folder.Write("json/stats_one.json", R"({"CharacterId": "one", "Attack": {"BaseValue": "1", "LevelMultiplier": [")" +
                                            number +
                                            R"("]}, "Defense": {"BaseValue": "1"}, "Health": {"BaseValue": "1"},
                                            "Speed": {"BaseValue": "1"}, "Critical": {"BaseValue": "1"}})");
    try {
      BattleDataImporter::Import(folder.Path + "/json", folder.Path);
      // Reached only if the import didn't throw, so it fails for a number that had to be rejected.
      // The catch block covers the opposite case.
      EXPECT_TRUE(isKept) << number;
    } catch (const Engine::OverflowError& error) {
      EXPECT_FALSE(isKept) << number;
      EXPECT_TRUE(error.Subject.ends_with("stats_one.json")) << error.Subject;
    }
  }
}

TEST(DataAssetsTest, NumbersOfNewerGamesAreSkipped) {
  GlobalDataAsset asset;
  // Names without a matching variable are skipped, and a bare number such as 999 doesn't count as
  // one either. Only SpeedMultiplier is left, hence the count of 1.
  asset.GlobalData = {{"NewerMultiplier", "cf(3,0)"}, {"999", "cf(3,0)"}, {"SpeedMultiplier", "cf(2,0)"}};
  const Battle::GlobalVariableMap numbers = asset.GetGlobalData();
  EXPECT_EQ(std::ranges::count_if(numbers, [](const auto& number) { return number.has_value(); }), 1);
  EXPECT_EQ(numbers[size_t(Battle::EGlobalVadovVariable::SpeedMultiplier)], Battle::CustomFloat(2));
  // Skipping applies to unknown names only: a known name with an unreadable value throws.
  asset.GlobalData = {{"SpeedMultiplier", "fast"}};
  EXPECT_THROW(asset.GetGlobalData(), Engine::FormatError);
}

TEST(DataAssetsTest, TheDesignersSheetsHaveAllTheirColumns) {
  std::string curve, evolution;
  // Every column starts with a comma because the text is appended after the first field of its
  // row. The columns run from _1 to _100 and from _2Skill to _48Skill.
  for (int i = 1; i <= 100; ++i) curve += ", \"_" + std::to_string(i) + "\": \"" + std::to_string(i) + "\"";
  for (int i = 2; i <= 48; ++i) evolution += ", \"_" + std::to_string(i) + "Skill\": \"s" + std::to_string(i) + "\"";
  const std::string json =
      R"({"StatsData": {"ExportableCurves": [{"curveName": "steep")" + curve +
      R"(}], "ExportableEvo": [{"curveBaseName": "e")" + evolution +
      R"(}], "ExportableBehaviors": [{"alwaysExecute": true, "t10": "strike", "t10Target": true}]}})";
  const auto file = Battle::EngineJsonParserWrapper::Instance()->FromJson<RawJsonCharacterDataFile>(json);
  // Writing the parsed rows back reveals a column that the row type doesn't read, as its value
  // would be absent from the output.
  const std::string read = Engine::Json::Write(file);
  for (const std::string& row : {curve, evolution}) {
    std::string compact = row;
    // The writer puts no spaces between tokens. The whole row is searched as one piece, so the
    // columns must also come out in ascending order.
    std::erase(compact, ' ');
    EXPECT_NE(read.find(compact), std::string::npos) << read;
  }
  EXPECT_TRUE(file.StatsData.ExportableBehaviors.at(0).t10Target);
}

}  // namespace
}  // namespace Quib
