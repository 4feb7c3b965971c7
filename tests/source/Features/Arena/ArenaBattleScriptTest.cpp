/*
 * Checks how the JSON of a finished arena battle becomes a script with scores and teams. A valid
 * document is built in memory, written as text and parsed again. The second test damages one
 * member at a time and expects either a script or an Engine::Error, which settles what the server
 * may leave out.
 */
#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"

namespace Quib {
namespace {

// The odd values are deliberate: fractions where whole numbers are expected, a set with null
// stats, a set that is no object, and stats with a bad key or value. The parser has to pass over
// such entries and keep the rest.
const char* const _character = R"({ "promotion": 2, "identifier": "imp", "evolution": 3, "level": 7.9, "quality": -7.9,
    "boostMapList": [{ "stat": 1, "value": 150 }],
    "gadgetSets": [{ "activatedStats": { "3": 2500 } }, { "activatedStats": null }, 5],
    "gadgets": [{ "stats": { "3": 500, "speed": 1, "4": "much" } }] })";

Engine::Any Document() {
  Engine::Any document = Engine::Json::Parse(
      R"({ "battleResult": { "starsCount": -1, "scoreDelta": 40, "leftScoring": { "flawless": 10, "burst": 5 } } })");
  Engine::Any teams, team;
  team.Append(Engine::Json::Parse(_character));
  teams.Set("leftTeam", team);
  teams.Set("rightTeam", Engine::Any(Engine::ValueList()));
  document.Set("battleParameters", teams);
  return document;
}

TEST(ArenaBattleScriptTest, ABattleScriptContainsTheTeams) {
  const auto script = ArenaBattleScriptJsonParser::FromJson(Engine::Json::Write(Document()));
  // The document's starsCount of -1 stands for a battle that ran out of time.
  EXPECT_TRUE(script->IsTimeoutBattle());
  EXPECT_EQ(script->scoreDelta, 40);
  // "flawless" stays before "burst", so the order is the document's and not the alphabet's.
  EXPECT_EQ(std::vector(script->leftScoring.begin(), script->leftScoring.end()),
            (std::vector<std::pair<std::string, int32_t>>{{"flawless", 10}, {"burst", 5}}));
  EXPECT_TRUE(script->rightTeam.empty());
  ASSERT_EQ(script->leftTeam.size(), 1u);
  const CharacterDto& imp = script->leftTeam[0];
  EXPECT_EQ(imp.identifier, "imp");
  EXPECT_EQ(imp.OwnedPromotionLevel, 2);
  // Fractions are cut towards zero: 7.9 gives 7, and -7.9 gives -7 rather than -8.
  EXPECT_EQ(imp.level, 7);
  EXPECT_EQ(imp.quality, -7);
  using Battle::CustomFloat;
  using Battle::EStatBoostType;
  EXPECT_EQ(StatBoostDTO::ToStatBoost(imp.statBoost),
            (Battle::StatBoosts{{EStatBoostType::Defense, CustomFloat(150, -4)}}));
  // Boosts of gadgets and of their sets are added per stat: 500 + 2500 = 3000 ten-thousandths, or
  // 0.3. The unusable entries add nothing.
  EXPECT_EQ(imp.GadgetsTotalBoosts, (Battle::StatBoosts{{EStatBoostType::Speed, CustomFloat(3000, -4)}}));
}

TEST(ArenaBattleScriptTest, OnlyOptionalMembersMayBeMissing) {
  struct Change {
    const char *Parent, *Member, *Value;  // "": the member is taken out
    bool IsReadable;
  };
  // Null and missing are not the same: boostMapList and identifier may be null but must be
  // present. A leftScoring of the wrong type is tolerated, whereas scoreDelta must be a number
  // that fits an integer, which 1e300 does not.
  for (const Change& change : {Change{"result", "leftScoring", "", true},
                               {"result", "leftScoring", "[1]", true},
                               {"result", "starsCount", "", false},
                               {"result", "scoreDelta", "\"4\"", false},
                               {"result", "scoreDelta", "1e300", false},
                               {"character", "boostMapList", "null", true},
                               {"character", "boostMapList", "", false},
                               {"character", "identifier", "null", true},
                               {"character", "identifier", "", false},
                               {"character", "gadgets", "", true},
                               {"character", "level", "", false}}) {
    // Each change starts from a fresh document, so that changes don't add up.
    Engine::Any document = Document();
    const bool isResult = std::string_view(change.Parent) == "result";
    Engine::Any parent = isResult ? document["battleResult"] : Engine::Json::Parse(_character);
    if (*change.Value) {
      parent.Set(change.Member, Engine::Json::Parse(change.Value));
    } else {
      parent.As<Engine::ValueMap>()->erase(std::string(change.Member));
    }
    // The changed part is put back into the document explicitly; a character also needs its team
    // list built anew.
    if (isResult) {
      document.Set("battleResult", parent);
    } else {
      Engine::Any teams = document["battleParameters"], team;
      team.Append(parent);
      teams.Set("leftTeam", team);
      document.Set("battleParameters", teams);
    }
    const std::string json = Engine::Json::Write(document);
    if (change.IsReadable) {
      EXPECT_NO_THROW(ArenaBattleScriptJsonParser::FromJson(json)) << change.Member << change.Value;
    } else {
      EXPECT_THROW(ArenaBattleScriptJsonParser::FromJson(json), Engine::Error) << change.Member << change.Value;
    }
  }
}

}  // namespace
}  // namespace Quib
