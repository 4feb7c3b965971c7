#include "source/Battle/Program/BattleProgram.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "tests/support/TestFolder.h"

using namespace Quib::Battle;

namespace {

// Runs the program with the sample set, and the document as its file.
struct ProgramRun {
  std::string Out, Errors;
  int32_t Status;

  explicit ProgramRun(const std::string& document, std::vector<std::string> arguments = {"play"}) {
    TestFolder folder;
    const std::string path = folder.Write("battle.json", document);
    arguments.insert(arguments.begin() + 1, path);
    std::ostringstream out, errors;
    Status = BattleProgram("Assets/Samples/battle", out, errors).Run(arguments);
    Out = out.str();
    Errors = errors.str();
    if (Errors.starts_with(path + ": ")) Errors.erase(0, path.size() + 2);
  }
};

const std::string _duel =
    R"("leftTeam": [{"identifier": "ember"}], "rightTeam": [{"identifier": "ogre", "lostHp": 200}])";

}  // namespace

TEST(BattleProgramTest, ThePlayCommandsOutputPassesTheCheckCommand) {
  const std::string document = R"({"seed": 12345, "gameMode": "arena", )" + _duel +
                               R"(, "achievements": [{"type": "ToonRequirement", "id": "alone", "toons": ["ember"]}]})";
  const ProgramRun story(document), played(document, {"play", "--json"});
  EXPECT_EQ(story.Status, 0);
  EXPECT_TRUE(story.Out.starts_with("Ember ")) << story.Out;
  EXPECT_NE(story.Out.find("\n   1  "), std::string::npos);
  EXPECT_NE(story.Out.find("Achieved: alone\n"), std::string::npos);
  ASSERT_EQ(played.Status, 0) << played.Errors;

  const ProgramRun checked(played.Out, {"check", "--json"});
  EXPECT_EQ(checked.Status, 0) << checked.Out << checked.Errors;
  EXPECT_EQ(Engine::Json::Parse(checked.Out), Engine::Json::Parse(played.Out)["result"]);
  EXPECT_TRUE(ProgramRun(played.Out, {"check"}).Out.starts_with("Legal: the "));
  EXPECT_EQ(ProgramRun(played.Out).Out, story.Out);

  // Another seed makes another battle, in which the old decisions have no effect.
  EXPECT_EQ(ProgramRun(played.Out, {"play", "--seed", "8"}).Out, ProgramRun(document, {"play", "--seed", "8"}).Out);

  std::string lie = played.Out;
  lie.replace(lie.find("ember_1_strike"), 14, "ember_1_cheat!");
  const ProgramRun lied(lie, {"check"});
  EXPECT_EQ(lied.Status, 1);
  EXPECT_TRUE(lied.Out.starts_with("Not legal at decision ")) << lied.Out;
}

TEST(BattleProgramTest, ALostResistanceIsDescribedAsLost) {
  const std::string story =
      ProgramRun(R"({"leftTeam": [{"identifier": "wall"}], "rightTeam": [{"identifier": "wall"}]})").Out;
  EXPECT_NE(story.find("Bedrock: Wall 1 grows resistant to stun and frozen."), std::string::npos) << story;
  EXPECT_NE(story.find("is less resistant to stun and frozen"), std::string::npos) << story;
}

TEST(BattleProgramTest, ShorterCooldownsOfBasicAttacksAreNotMentioned) {
  const std::string story = ProgramRun(R"({"seed": 1, "leftTeam": [{"identifier": "gear"}, {"identifier": "ember"}],
                                          "rightTeam": [{"identifier": "ogre"}]})")
                                .Out;
  EXPECT_NE(story.find("Ember is sooner ready for Scorch"), std::string::npos) << story;
  EXPECT_EQ(story.find("sooner ready for Strike"), std::string::npos) << story;
}

TEST(BattleProgramTest, UselessHealingIsNotMentioned) {
  const std::string story =
      ProgramRun(R"({"seed": 1, "leftTeam": [{"identifier": "thorn"}], "rightTeam": [{"identifier": "ogre"}]})").Out;
  ASSERT_NE(story.find("1  Thorn uses Hedge"), std::string::npos) << story;  // which heals Thorn
  EXPECT_GT(story.find("regains"), story.find("Thorn takes")) << story;
}

TEST(BattleProgramTest, DamageToFallenFightersIsNotMentioned) {
  // The last bite is critical, and Fang's scent for blood reacts to each critical hit.
  const std::string story =
      ProgramRun(R"({"seed": 2, "leftTeam": [{"identifier": "fang"}], "rightTeam": [{"identifier": "dice"}]})").Out;
  const size_t end = story.find("critical damage and is knocked out.");
  ASSERT_NE(end, std::string::npos) << story;
  EXPECT_NE(story.find("Fang's Blood scent: Dice takes"), std::string::npos) << story;
  EXPECT_EQ(story.find("takes", end), std::string::npos) << story;
}

TEST(BattleProgramTest, ALentSkillHasOneName) {
  const std::string story = ProgramRun(R"({"seed": 1, "leftTeam": [{"identifier": "flag"}, {"identifier": "ember"}],
                                          "rightTeam": [{"identifier": "ogre"}]})")
                                .Out;
  EXPECT_NE(story.find("Ember gains Courage"), std::string::npos) << story;
  EXPECT_NE(story.find("Ember's Courage: Ember gains"), std::string::npos) << story;
}

TEST(BattleProgramTest, HealthLostInEarlierBattlesIsMentioned) {
  const std::string story = ProgramRun("{" + _duel + "}").Out;
  EXPECT_NE(story.find("Ogre 660\n"), std::string::npos) << story;
  EXPECT_NE(story.find("Ogre begins with 460 health."), std::string::npos) << story;
}

TEST(BattleProgramTest, FightersOfTheSameKindFallSeparately) {
  const std::string story = ProgramRun(R"({"seed": 3, "leftTeam": [{"identifier": "ember"}, {"identifier": "fang"}],
                                          "rightTeam": [{"identifier": "ogre"}, {"identifier": "ogre"}]})")
                                .Out;
  EXPECT_NE(story.find("Right: Ogre 1 down and Ogre 2 down"), std::string::npos) << story;
}

TEST(BattleProgramTest, AWinnerWithoutATurnIsNotDescribedAsIdle) {
  const std::string story =
      ProgramRun(R"({"seed": 2, "leftTeam": [{"identifier": "shade"}], "rightTeam": [{"identifier": "dice"}]})").Out;
  EXPECT_NE(story.find("Shade's Creep: Dice takes 27 damage and is knocked out.\n\nThe left"), std::string::npos)
      << story;
}

// Completes the battle's file with the decisions that the game makes today.
static std::string FinishAgain(std::string document) {
  document.erase(document.find("\"battleInputs\""));
  const Engine::Any played =
      Engine::Json::Parse(ProgramRun(document + "\"battleInputs\": []}", {"play", "--json"}).Out);
  std::string inputs;
  for (size_t i = 0; i < played["battleInputs"].Count(); ++i) {
    const Engine::Any input = played["battleInputs"][i];
    inputs += Engine::Format("{0}\n    {{\"team\": {1}, \"characterId\": \"{2}\", \"skillId\": \"{3}\"}}",
                             inputs.empty() ? "" : ",", input["team"].ToText(), input["characterId"].ToText(),
                             input["skillId"].ToText());
  }
  return document + "\"battleInputs\": [" + inputs + "],\n  \"winnerTeam\": " + played["winnerTeam"].ToText() + "\n}\n";
}

// Recorded like the battles of the sample set, by RECORD_BATTLES=1.
TEST(BattleProgramTest, TheFinishedSampleIsLegal) {
  std::ostringstream out, errors;
  const std::string file = "Assets/Samples/battles/finished_duel.json";
  if (std::getenv("RECORD_BATTLES")) {
    const std::string finished = FinishAgain(ReadRequiredFile(file));
    std::ofstream(file) << finished;
  }
  EXPECT_EQ(BattleProgram("Assets/Samples/battle", out, errors).Run({"check", file}), 0) << errors.str();
  EXPECT_TRUE(out.str().starts_with("Legal: the left side wins after ")) << out.str();
}

TEST(BattleProgramTest, AnEndlessBattleIsATimeout) {
  const std::string wall = R"([{"identifier": "wall", "boostMap": {"1": 1000000000, "2": 2000000000}}])";
  const ProgramRun run(R"({"leftTeam": )" + wall + R"(, "rightTeam": )" + wall + "}");
  EXPECT_EQ(run.Status, 2);
  EXPECT_LT(run.Out.size(), 10000u);
  EXPECT_NE(run.Out.find("No end: no side has won after"), std::string::npos);
}

TEST(BattleProgramTest, AnInvalidFileIsReportedInOneLineWithThePlace) {
  const std::string known =
      "ash, chief, dice, drum, ember, fang, flag, frost, gale, gear, herald, jester, judge, magpie, mend, mirror, "
      "morph, ogre, sage, shade, storm, thorn, totem, wall";
  std::string crowd = R"({"identifier": "ember"})";
  for (int i = 0; i < 6; ++i) crowd += ", " + crowd;
  const std::pair<std::string, std::string> cases[] = {
      {R"({"leftTeam": [)" + crowd + R"(], "rightTeam": [{"identifier": "ogre"}]})",
       "A battle can't have more than 64 fighters."},
      {R"({"seed": 1)",
       "The JSON text can't be read: parse error at line 1, column 11: syntax error while parsing object "
       "- unexpected end of input; expected '}'"},
      {"[]", "expected an object, found []"},
      {"{}", "leftTeam: the team is empty"},
      {R"({"leftTeam": {}})", "leftTeam: expected a list, found {}"},
      {R"({"leftTeam": [{"identifier": "ember", "level": "3"}]})",
       "leftTeam[0].level: expected a whole number, found \"3\""},
      {R"({"leftTeam": [{"identifier": "ember", "level": -3}]})", "leftTeam[0].level: -3 is below 0"},
      {R"({"seed": 99999999999})", "seed: 99999999999 is out of range"},
      {R"({"battleInputs": [{"target": "ogre"}]})",
       "battleInputs[0].target: unknown member; possible members: team, characterId, skillId"},
      {R"({"leftTeam": [{"identifier": "ember"}, {"identifier": "embr"}]})",
       "leftTeam[1].identifier: unknown character: 'embr'; there are " + known},
      {R"({"leftTeam": [{"identifier": "../battle/stats_ember"}]})",
       "leftTeam[0].identifier: unknown character: '../battle/stats_ember'; there are " + known},
      {R"({"leftTeam": [{"identifier": "ember"}], "rightTeam": [{"identifier": "ogre", "behavior": "wild"}]})",
       "rightTeam[0].behavior: unknown behaviour: 'wild'"},
      {R"({"leftTeam": [{"identifier": "ember", "boostMap": {"9": 1}}]})",
       "leftTeam[0].boostMap.9: unknown stat number"},
      {R"({"attackerInjectedSkills": ["ember_1_nothing"], )" + _duel + "}",
       "attackerInjectedSkills[0]: unknown skill: 'ember_1_nothing'"},
      {R"({"scoringRules": [{"type": "Damage"}], )" + _duel + "}",
       "scoringRules[0].damageThreshold: it can't be missing or 0"},
      {R"({"achievements": [{"type": "Fame"}], )" + _duel + "}",
       "achievements[0].type: there is no 'Fame'; there are ToonRequirement, Score, Injectable"}};
  for (const auto& [document, line] : cases) {
    const ProgramRun run(document);
    EXPECT_EQ(run.Errors, line + "\n");
    EXPECT_EQ(run.Out, "");
    EXPECT_EQ(run.Status, 1);
  }
}

TEST(BattleProgramTest, ErrorsInBattleDataNameTheFile) {
  const std::string duel = R"({"leftTeam": [{"identifier": "ember"}], )"
                           R"("rightTeam": [{"identifier": "ogre", "behavior": "ogre_ai"}]})";
  struct Case {
    std::string File, Right, Wrong, Line;
  };
  for (const Case& one : std::initializer_list<Case>{
           {"stats_ember.json", "{", "[", "The JSON text can't be read: "},
           {"stats_ember.json", "\"140\"", "\"many\"", "The base value 'many' isn't a whole number.\n"},
           {"ac_ember.json", "deal basic damage", "dael\\nbasic damage",
            "ember_1_strike: Invalid effect name: dael basic damage\n"},
           {"ac_ember.json", "ember_1_scorch", "ember_1_torch", "Unknown skill: 'ember_1_scorch'.\n"},
           {"ogre_ai.json", "x hp is below y", "x is hungry",
            "[NewVadovConditionFactory::CreateCondition] Invalid condition: x is hungry\n"},
           {"_global_data.json", "BaseDodgeChance", "BaseHopeChance", "Unknown global variable: 'BaseHopeChance'.\n"},
           {"_global_data.json", "BaseDodgeChance", "RPSDamageUp", "There is no BaseDodgeChance.\n"}}) {
    TestFolder folder;
    std::filesystem::copy("Assets/Samples/battle", folder.Path);
    const std::string battle = folder.Write("battle.json", duel), path = folder.Path + "/" + one.File;
    std::string text = Quib::Battle::ReadRequiredFile(path);
    text.replace(text.find(one.Right), one.Right.size(), one.Wrong);
    folder.Write(one.File, text);
    std::ostringstream out, errors;
    EXPECT_EQ(BattleProgram(folder.Path, out, errors).Run({"play", battle}), 1);
    EXPECT_TRUE(errors.str().starts_with(path + ": " + one.Line)) << errors.str();
    EXPECT_EQ(std::ranges::count(errors.str(), '\n'), 1);
    EXPECT_EQ(out.str(), "");
  }
}

TEST(BattleProgramTest, InvalidArgumentsAreReported) {
  auto run = [](const std::vector<std::string>& arguments) {
    std::ostringstream out, errors;
    EXPECT_EQ(BattleProgram("Assets/Samples/battle", out, errors).Run(arguments), 1);
    return errors.str().substr(0, errors.str().find('\n'));
  };
  EXPECT_EQ(run({"play", "nowhere.json"}), "nowhere.json: The file doesn't exist.");
  EXPECT_EQ(run({}), "A command is missing.");
  EXPECT_EQ(run({"play"}), "play takes one file.");
  EXPECT_EQ(run({"bench", "x"}), "bench takes no file.");
  EXPECT_EQ(run({"dance", "x"}), "Unknown command: 'dance'.");
  EXPECT_EQ(run({"play", "x", "--sed", "1"}), "Unknown option: '--sed'.");
  EXPECT_EQ(run({"play", "x", "--seed"}), "--seed needs a whole number.");
  EXPECT_EQ(run({"play", "x", "--seed", "y"}), "--seed needs a whole number.");
}
