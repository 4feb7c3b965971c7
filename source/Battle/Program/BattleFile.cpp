/*
 * Turns the JSON text of a battle into a BattleFile and checks it against a data folder.
 * Parse(text) starts a chain of Read overloads, one per type, in which ReadMembers pairs the
 * member names with the variables to fill. The Parse with a folder then sets the provider and
 * calls Check, and Open does the same for a path. Check walks through the document and the battle
 * side by side, so both must come from the same text; that way an error can point to its place in
 * the JSON.
 */
#include "source/Battle/Program/BattleFile.h"

#include <filesystem>
#include <fstream>

#include "engine/core/Json.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Battle/Program/JsonPlace.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

// ---- Teams

static void Read(const JsonPlace& json, StatBoosts& boosts) {
  BattleUtils::BoostNumbers numbers;
  Read(json, numbers);
  // The keys are checked while they are still plain numbers, before ParseBoostDictionary turns
  // them into stats. The allowed ones run from 0 to one less than the length of AllStatBoostTypes.
  for (auto [type, value] : numbers) {
    bool isKnown = type >= 0 && type < int32_t(BattleUtils::AllStatBoostTypes.size());
    if (!isKnown) json.At(std::to_string(type)).Fail("unknown stat number");
  }
  boosts = BattleUtils::ParseBoostDictionary(numbers);
}

static void Read(const JsonPlace& json, EStatBoostType& type) {
  // Starts from the present value, so that the type stays as it is if nothing is read into the
  // number.
  auto number = int32_t(type);
  Read(json, number);
  if (number < 0 || number >= int32_t(BattleUtils::AllStatBoostTypes.size())) json.Fail("unknown stat number");
  type = EStatBoostType(number);
}

static void Read(const JsonPlace& json, BattleGadget& gadget) {
  json.ReadMembers({{"rarityId", gadget.RarityId},
                    {"setId", gadget.SetId},
                    {"level", gadget.Level},
                    {"stats", gadget.GadgetStatBoosts},
                    {"primaryStatType", gadget.PrimaryStatType}});
}

static void Read(const JsonPlace& json, BattleGadgetSetBonus& bonus) {
  json.ReadMembers({{"setId", bonus.SetId},
                    {"quantity", bonus.Quantity},
                    {"activatedStats", bonus.ActivatedSetStatBoosts},
                    {"activatedInjectedSkills", bonus.ActivatedInjectableSkills}});
}

// Members without a variable, such as priority and boss, are known names whose values aren't
// stored.
static void Read(const JsonPlace& json, BattleValidationCharacter& character) {
  json.ReadMembers({{"identifier", character.Identifier},
                    {"level", character.Level},
                    {"quality", character.Quality},
                    {"evolution", character.Evolution},
                    {"priority"},
                    {"promotion", character.PromotionLevel},
                    {"boss"},
                    {"lostHp", character.LostHp},
                    {"regionIdentifier", character.RegionIdentifier},
                    {"behavior", character.Behavior},
                    {"power", character.Power},
                    {"boostMap", character.BoostMap},
                    {"alive", character.IsAlive},
                    {"gadgets", character.Gadgets},
                    {"gadgetSets", character.GadgetSetBonuses}});
  // ReadMembers fills plain integers, so the lower limit has to be checked afterwards. A level of
  // 0 passes, while -1 fails at the member level with the text "-1 is below 0".
  for (auto [name, number] : {std::pair("level", character.Level),
                              {"quality", character.Quality},
                              {"evolution", character.Evolution},
                              {"promotion", character.PromotionLevel},
                              {"lostHp", character.LostHp}}) {
    if (number < 0) json.At(name).Fail(std::to_string(number) + " is below 0");
  }
}

static void Read(const JsonPlace& json, BattleValidationInput& input) {
  json.ReadMembers({{"team", input.Team}, {"characterId", input.CharacterId}, {"skillId", input.SkillId}});
}

// The words must match exactly, in lower case. Any other word, even Arena with a capital, gives
// Campaign.
EVadovGameMode BattleFile::GetGameMode(std::string_view word) {
  return word == "arena"            ? EVadovGameMode::Arena
         : word == "pvp"            ? EVadovGameMode::Brawl
         : word == "zaph"           ? EVadovGameMode::Zaph
         : word == "alliancewars"   ? EVadovGameMode::AllianceWars
         : word == "endurancetower" ? EVadovGameMode::EnduranceTower
                                    : EVadovGameMode::Campaign;
}
static void Read(const JsonPlace& json, EVadovGameMode& gameMode) {
  std::string word;
  Read(json, word);
  // So an unknown mode is no error, unlike the names that go through ReadName.
  gameMode = BattleFile::GetGameMode(word);
}

// ---- Scores and achievements

template <class E>
static void ReadName(const JsonPlace& json, E& value) {
  std::string name;
  Read(json, name);
  if (auto known = Engine::EnumValue<E>(name)) {
    value = *known;
    return;
  }
  // The message lists the names of the enum, separated by commas, so that the writer of the file
  // sees what is possible.
  std::string names;
  for (E one : Engine::EnumValues<E>()) names += (names.empty() ? "" : ", ") + Engine::EnumName(one);
  json.Fail("there is no '" + name + "'; there are " + names);
}

static void Read(const JsonPlace& json, ECharacterRestrictionAttribute& attribute) { ReadName(json, attribute); }

static void Read(const JsonPlace& json, CharacterAttributeRestriction& restriction) {
  json.ReadMembers({{"attribute", restriction.RestrictedAttribute},
                    {"min", restriction.MinAttributeValue},
                    {"max", restriction.MaxAttributeValue}});
}

static void Read(const JsonPlace& json, ScoreRestriction& restriction) {
  std::vector<CharacterRestrictionRule> rules;
  for (size_t i = 0; i < json.List().size(); ++i) {
    // These are declared inside the loop, so a member that one rule leaves out is empty or 0 there
    // and doesn't keep the value of the rule before it.
    std::vector<std::string> characters;
    std::vector<CharacterAttributeRestriction> restrictions;
    int32_t minQuantity = 0;
    json.At(i).ReadMembers({{"characters", characters}, {"restrictions", restrictions}, {"minQuantity", minQuantity}});
    rules.emplace_back(characters, minQuantity, std::move(restrictions), "");
  }
  // Even an empty list sets the restriction, to one without rules. It has no value only if it is
  // never read.
  restriction.emplace(std::move(rules));
}

// Members are named like the arguments of the rules' constructors.
static void Read(const JsonPlace& json, std::shared_ptr<IScoringRule>& rule) {
  ScoreType type{};
  // The type is read on its own first, because it decides which other members are allowed.
  ReadName(json.At("type"), type);
  std::string id, locKey, feedback, skill;
  // These are the values for missing members. Several kinds of rules share the variables: unit is
  // the damage, health or power that counts once, and points is what that earns.
  int32_t points = 0, unit = 0, minTurns = 0, maxTurns = -1;
  bool isInjectedOnce = false;
  ScoreRestriction attackers, defenders;
  // Since unit starts at 0, a missing member and a written 0 look the same here, and both are
  // refused. It has to be called after read has filled the variable.
  auto checkUnit = [&](std::string_view name) {
    if (unit == 0) json.At(name).Fail("it can't be missing or 0");
  };
  // Adds the members that all kinds have in common. The type is listed without a variable, because
  // it has been read above.
  const auto read = [&](std::initializer_list<JsonMember> own) {
    std::vector<JsonMember> members{{"type"}, {"id", id}, {"locKey", locKey}};
    members.insert(members.end(), own);
    json.ReadMembers(members);
  };
  // There is no default case, so a new ScoreType needs a case of its own here, or the rule stays
  // unset.
  switch (type) {
    case ScoreType::Damage:
      read({{"damageThreshold", unit},
            {"scorePerThreshold", points},
            {"attackerRestriction", attackers},
            {"defenderRestriction", defenders}});
      checkUnit("damageThreshold");
      rule = std::make_shared<DamageScoringRule>(id, locKey, unit, points, attackers, defenders);
      return;
    case ScoreType::Knockout:
      read({{"scorePerKo", points}, {"attackerRestriction", attackers}, {"defenderRestriction", defenders}});
      rule = std::make_shared<KnockoutScoringRule>(id, locKey, points, attackers, defenders);
      return;
    case ScoreType::Survivor:
      // The kinds that have a single restriction keep it in attackers, whatever the member is
      // called.
      read({{"scorePerSurvivor", points}, {"survivorScoreRestriction", attackers}});
      rule = std::make_shared<SurvivorScoringRule>(id, locKey, points, attackers);
      return;
    case ScoreType::HpLeft:
      read({{"hpPercentage", unit}, {"scorePerPercentage", points}, {"characterRestriction", attackers}});
      checkUnit("hpPercentage");
      rule = std::make_shared<HpLeftScoringRule>(id, locKey, unit, points, attackers);
      return;
    case ScoreType::AbsoluteHpLeft:
      read({{"hpAbsolute", unit}, {"scorePerAbsolute", points}, {"characterRestriction", attackers}});
      checkUnit("hpAbsolute");
      rule = std::make_shared<AbsoluteHpLeftScoringRule>(id, locKey, unit, points, attackers);
      return;
    case ScoreType::BattleTurns:
      // Without maxTurns the rule gets -1, and without minTurns it gets 0.
      read({{"points", points}, {"minTurns", minTurns}, {"maxTurns", maxTurns}});
      rule = std::make_shared<BattleTurnsScoringRule>(id, locKey, points, minTurns, maxTurns);
      return;
    case ScoreType::TeamPowerMultiplier:
      // Here points holds a percentage per amount of power, not a score.
      read({{"powerAmount", unit}, {"percentagePerAmount", points}});
      checkUnit("powerAmount");
      rule = std::make_shared<TeamPowerMultiplierScoringRule>(id, locKey, unit, points);
      return;
    case ScoreType::Injectable:
      read({{"battleFeedbackLocKey", feedback},
            {"points", points},
            {"injectableSkill", skill},
            {"injectOnlyOnce", isInjectedOnce},
            {"characterRestriction", attackers}});
      rule = std::make_shared<InjectableScoringRule>(id, locKey, feedback, points, skill, isInjectedOnce, attackers);
      return;
  }
}

static void Read(const JsonPlace& json, std::shared_ptr<IBattleAchievement>& achievement) {
  EBattleAchievementType type{};
  // As with the scoring rules, the type comes first and picks the members and the class.
  ReadName(json.At("type"), type);
  std::string id, skill;
  int64_t scoreToBeat = 0;
  bool mustSurvive = false;
  std::vector<std::string> toons;
  switch (type) {
    case EBattleAchievementType::Score:
      json.ReadMembers({{"type"}, {"id", id}, {"scoreToBeat", scoreToBeat}});
      achievement = std::make_shared<ScoreBattleAchievement>(id, scoreToBeat);
      return;
    case EBattleAchievementType::ToonRequirement:
      json.ReadMembers({{"type"}, {"id", id}, {"mustSurvive", mustSurvive}, {"toons", toons}});
      achievement = std::make_shared<ToonRequirementBattleAchievement>(id, mustSurvive, toons);
      return;
    case EBattleAchievementType::Injectable:
      json.ReadMembers({{"type"}, {"id", id}, {"injectableSkill", skill}});
      achievement = std::make_shared<InjectableBattleAchievement>(id, skill);
      return;
  }
}

// ---- Checks against the battle data

static void CheckSkills(const JsonPlace& json, const std::vector<std::string>& skills, const BattleDataFolder& data) {
  // The place must be the list from which the skills were read, so that the same index finds the
  // entry to blame. If there are no skills, nothing in it is looked up.
  for (size_t i = 0; i < skills.size(); ++i) {
    if (!data.HasSkill(skills[i])) json.At(i).Fail("unknown skill: '" + skills[i] + "'");
  }
}

static void CheckTeam(const JsonPlace& json, const std::vector<BattleValidationCharacter>& team,
                      const BattleDataFolder& data) {
  // The factory refuses a battle without attackers too, but here the error points to the team in
  // the file, and it covers the defenders as well.
  if (team.empty()) json.Fail("the team is empty");
  for (size_t i = 0; i < team.size(); ++i) {
    const BattleValidationCharacter& character = team[i];
    const JsonPlace place = json.At(i);
    if (!data.HasCharacter(character.Identifier)) {
      // The ids are gathered only for the message, as this reads the whole folder.
      std::string ids;
      for (const std::string& id : data.GetCharacters()) ids += (ids.empty() ? "" : ", ") + id;
      place.At("identifier").Fail("unknown character: '" + character.Identifier + "'; there are " + ids);
    }
    // An empty behaviour means that the character has none, so there is nothing to look for.
    if (!character.Behavior.empty() && !data.HasBehavior(character.Behavior)) {
      place.At("behavior").Fail("unknown behaviour: '" + character.Behavior + "'");
    }
    for (size_t set = 0; set < character.GadgetSetBonuses.size(); ++set) {
      CheckSkills(place.At("gadgetSets").At(set).At("activatedInjectedSkills"),
                  character.GadgetSetBonuses[set].ActivatedInjectableSkills, data);
    }
  }
}

// The skills by which some rules and achievements work.
static void CheckInjectableSkills(const JsonPlace& json, const BattleDataFolder& data) {
  // This goes through the document, because in the battle the rules and achievements are finished
  // objects behind interfaces.
  for (size_t i = 0; i < json.List().size(); ++i) {
    const JsonPlace skill = json.At(i).At("injectableSkill");
    std::string id = skill.Value().ToText();
    // Entries of other kinds have no such member and are passed over.
    if (!skill.Value().IsNone() && !data.HasSkill(id)) skill.Fail("unknown skill: '" + id + "'");
  }
}

// The checks run in this order, so if a file has several mistakes, one in the teams is reported
// before one in the rules.
void BattleFile::Check(const BattleDataFolder& data) const {
  const JsonPlace json(Document, "");
  CheckTeam(json.At("leftTeam"), Battle.AttackerTeam, data);
  CheckTeam(json.At("rightTeam"), Battle.DefenderTeam, data);
  CheckSkills(json.At("attackerInjectedSkills"), Battle.AttackerInjectedSkills, data);
  CheckSkills(json.At("defenderInjectedSkills"), Battle.DefenderInjectedSkills, data);
  CheckInjectableSkills(json.At("scoringRules"), data);
  CheckInjectableSkills(json.At("achievements"), data);
}

// The caller gets a file only if it passes the checks, because an error in Check leaves before the
// return.
BattleFile BattleFile::Parse(std::string_view text, const BattleDataFolder& data) {
  BattleFile file = Parse(text);
  file.Battle.VadovDataProvider = data.Provider;
  file.Check(data);
  return file;
}

// Reads the text alone: names of characters, skills and behaviours aren't looked up, and
// VadovDataProvider stays unset.
BattleFile BattleFile::Parse(std::string_view text) {
  BattleFile file{Engine::Json::Parse(text), {}};
  BattleValidationData& battle = file.Battle;
  // Set before the members are read, so that it holds if the file has no gameMode. It is also what
  // GetGameMode gives for an unknown word.
  battle.GameMode = EVadovGameMode::Campaign;
  const JsonPlace json(file.Document, "");
  // The members without a variable are accepted but not stored. Among them are winnerTeam and
  // result, so what the file says about the outcome doesn't get into the battle.
  json.ReadMembers({{"seed", battle.Seed},
                    {"playerId"},
                    {"regionIdentifier", battle.BattleRegion},
                    {"skillsIdentifier"},
                    {"statsIdentifier"},
                    {"battleInputs", battle.BattleInputs},
                    {"leftTeam", battle.AttackerTeam},
                    {"rightTeam", battle.DefenderTeam},
                    {"injectedSkill"},
                    {"winnerTeam"},
                    {"attackerInjectedSkills", battle.AttackerInjectedSkills},
                    {"defenderInjectedSkills", battle.DefenderInjectedSkills},
                    {"gameMode", battle.GameMode},
                    {"scoringRules", battle.ScoringRules},
                    {"achievements", battle.BattleAchievements},
                    {"result"}});
  return file;
}

BattleFile BattleFile::Open(const std::string& path, const BattleDataFolder& data) {
  // With an error code these questions don't throw. A path that doesn't exist is simply no pipe
  // and goes to ReadRequiredFile like a normal file.
  std::error_code ignored;
  const bool isPipe = std::filesystem::is_fifo(path, ignored) || std::filesystem::is_character_file(path, ignored);
  if (!isPipe) return Parse(ReadRequiredFile(path), data);
  std::ifstream file(path, std::ios::binary);
  // A pipe has no size to ask for, so it is read byte by byte until it ends.
  return Parse(std::string(std::istreambuf_iterator<char>(file), {}), data);
}

}  // namespace Quib::Battle
