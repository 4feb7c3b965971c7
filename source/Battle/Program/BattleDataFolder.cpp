/*
 * Opens a folder of battle data and makes up random battles from it. BattleDataFolder checks the
 * global variables before it creates the provider, and then answers which characters, behaviours
 * and skills there are. SampleBattles asks this once, in its constructor, and keeps the provider,
 * the characters, the rules and the achievements. Make only draws from these lists with a
 * generator of its own, so a seed gives the same battle again as long as the lists are the same.
 */
#include "source/Battle/Program/BattleDataFolder.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Error.h"
#include "engine/core/SubtractiveRandom.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

// Throws if a variable is missing, because the rules would use 0 for it.
static void CheckGlobalVariables(const std::string& path) {
  using enum EGlobalVadovVariable;
  GlobalVariableMap values;
  ParseFileAt(path, [&](const std::string& json) {
    JsonGlobalVadovDataFileParser::ParseFile(json, *EngineJsonParserWrapper::Instance(), values);
    for (EGlobalVadovVariable variable : Engine::EnumValues<EGlobalVadovVariable>()) {
      // These three may be missing from the file. Any other variable that has no value stops the
      // loading, and the first one in the order of the enum is named.
      const bool isUsed = variable != None && variable != RPSDamageUp && variable != RPSDamageDown;
      if (isUsed && !values[size_t(variable)])
        throw Engine::FormatError("There is no " + Engine::EnumName(variable) + ".");
    }
  });
}

// The folder must end with a slash, because the file name is appended as it is.
static std::shared_ptr<IVadovDataProvider> MakeProvider(const std::string& folder) {
  const std::string globals = folder + std::string(JsonVadovDataUtility::Global::Paths::Filename);
  CheckGlobalVariables(globals);
  return std::make_shared<JsonVadovDataProvider>("1", globals, "1", folder, "1", folder, "1", folder,
                                                 EngineJsonParserWrapper::Instance(), SkillErrorMode::Throw);
}

// Provider is declared before _path, so it is made from the path before that is moved away. _path
// keeps no added slash, which is why IsThere puts one in.
BattleDataFolder::BattleDataFolder(std::string path) : Provider(MakeProvider(path + "/")), _path(std::move(path)) {}

std::vector<std::string> BattleDataFolder::GetCharacters() const {
  static constexpr std::string_view prefix = "stats_";
  std::vector<std::string> characters;
  for (const auto& file : std::filesystem::directory_iterator(_path)) {
    // The stem has no extension, so stats_knight.json gives the id knight.
    std::string name = file.path().stem().string();
    if (name.starts_with(prefix)) characters.push_back(name.substr(prefix.size()));
  }
  // A directory is listed in no fixed order. Sorting also keeps the draws of SampleBattles the
  // same from run to run.
  std::ranges::sort(characters);
  return characters;
}

static bool IsThere(const std::string& folder, const std::string& name) {
  // IsFileName is asked first, so a name that it refuses never becomes part of a path.
  return IsFileName(name) && std::filesystem::exists(folder + "/" + name + ".json");
}

bool BattleDataFolder::HasCharacter(const std::string& characterId) const {
  return IsThere(_path, JsonCharacterDataProvider::GetCharacterDataKey(characterId));
}

bool BattleDataFolder::HasBehavior(const std::string& behaviorId) const { return IsThere(_path, behaviorId); }

bool BattleDataFolder::HasSkill(const std::string& skillId) const {
  // Unlike the two checks above, this one loads the skill. The two errors below mean that there is
  // no such skill; others, such as one for a broken file, go on to the caller.
  try {
    Provider->GetSkillDataProvider()->GetSkill(skillId);
    return true;
  } catch (const Engine::KeyNotFoundError&) { return false; } catch (const Engine::ArgumentError&) {
    return false;
  }
}

SampleBattles::SampleBattles(const BattleDataFolder& data)
    : _provider(data.Provider),
      _scoringRules{std::make_shared<TeamPowerMultiplierScoringRule>("power", "power", 1000, 10),
                    std::make_shared<DamageScoringRule>("damage", "damage", 100, 1, std::nullopt, std::nullopt),
                    std::make_shared<KnockoutScoringRule>("knockout", "knockout", 50, std::nullopt, std::nullopt),
                    std::make_shared<SurvivorScoringRule>("survivor", "survivor", 100, std::nullopt),
                    std::make_shared<HpLeftScoringRule>("health", "health", 1000, 5, std::nullopt),
                    std::make_shared<AbsoluteHpLeftScoringRule>("points", "points", 100, 1, std::nullopt),
                    std::make_shared<BattleTurnsScoringRule>("turns", "turns", 30, 0, 40)},
      _achievements{std::make_shared<ScoreBattleAchievement>("rich", 500),
                    std::make_shared<ToonRequirementBattleAchievement>("unhurt", true, std::vector<std::string>())} {
  // Skills of the sample set that work through rules, achievements and gadgets alone.
  static constexpr auto scoring = "judge_1_verdict", achieving = "judge_1_acquittal", gadget = "herald_1_lucky_horn";
  // The sample skills are optional, so that a folder without them still works. It then gets
  // battles without this rule, and likewise without the achievement or the gadget skill below.
  if (data.HasSkill(scoring)) {
    _scoringRules.push_back(
        std::make_shared<InjectableScoringRule>("verdict", "verdict", "", 10, scoring, false, std::nullopt));
  }
  if (data.HasSkill(achieving)) {
    _achievements.push_back(std::make_shared<InjectableBattleAchievement>("acquitted", achieving));
  }
  _gadgets = BattleGadgetSetBonus("set", 4, {}, {{int32_t(EStatBoostType::Attack), 1500}});
  if (data.HasSkill(gadget)) _gadgets.ActivatedInjectableSkills.emplace_back(gadget);
  // A character knight gets the behaviour knight_ai if there is a file knight_ai.json, and none
  // otherwise.
  for (const std::string& id : data.GetCharacters()) {
    std::string behavior = id + "_ai";
    _characters.push_back({id, data.HasBehavior(behavior) ? behavior : ""});
  }
}

// The seed fixes a battle through the order of the draws: attackers before defenders, and for each
// fighter the character, level, quality, evolution, power and gadget. An added, removed or moved
// draw changes the battles of existing seeds.
BattleData SampleBattles::Make(int32_t seed) const {
  static constexpr int32_t teamSize = 4;
  Engine::SubtractiveRandom random(seed);
  auto pickTeam = [&] {
    std::vector<BattleValidationCharacter> team;
    team.reserve(teamSize);
    std::vector<const Character*> left;  // no character twice, because recorded inputs can't tell the two apart
    // Each team starts with the full list, so a character can be in both teams. The folder must
    // have at least teamSize characters.
    for (const Character& character : _characters) left.push_back(&character);
    for (int32_t i = 0; i < teamSize; ++i) {
      const auto place = left.begin() + random.Next(int32_t(left.size()));
      // The reference leads to the entry in _characters, not to the pointer in the list, so it
      // outlives the erase below.
      const Character& character = **place;
      left.erase(place);
      team.push_back({.Identifier = character.Id,
                      .RegionIdentifier = "sample",
                      .Level = random.Next(1, 6),
                      .Quality = random.Next(1, 4),
                      .Evolution = random.Next(1, 12),
                      .Behavior = character.Behavior,
                      .Power = random.Next(1000, 9000)});
      // About one fighter in four gets the gadgets. The draw is made for each of them, so its
      // outcome doesn't shift the later draws.
      if (random.Next(4) == 0) team.back().GadgetSetBonuses = {_gadgets};
    }
    return team;
  };
  BattleData battle;
  battle.AttackerTeam = pickTeam();
  battle.DefenderTeam = pickTeam();
  battle.BattleRegion = "sample";
  battle.Seed = seed;
  battle.GameMode = EVadovGameMode::Arena;
  battle.ScoringRules = _scoringRules;
  battle.BattleAchievements = _achievements;
  battle.VadovDataProvider = _provider;
  return battle;
}

}  // namespace Quib::Battle
