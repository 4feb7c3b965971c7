#include "source/Battle/Program/BattleDataFolder.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/SubtractiveRandom.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Battle/DataImport/SkillFileParser.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

namespace {

class SkillFiles : public IVadovSkillDataProvider {
 public:
  explicit SkillFiles(std::string folder) : _folder(std::move(folder)) {}
  const std::string& Version() const override { return _version; }
  // Never null. KeyNotFoundError, ArgumentError: there is none; FormatError: something in its file is wrong.
  const std::shared_ptr<const ISkill>& GetSkill(std::string_view skillId) override;
  void GetSkills(const std::vector<std::string>& skillIds,
                 std::vector<std::shared_ptr<const ISkill>>& skills) override {
    for (const std::string& id : skillIds) skills.push_back(GetSkill(id));
  }
  void ClearCache() override {}
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return _onErrorSkillFileNotFound; }

 private:
  using Group = std::vector<std::shared_ptr<const ISkill>>;
  const Group& GetGroup(const std::string& path);  // empty: there is no such file

  const std::string _folder, _version = "1";
  Engine::Event<const std::string&> _onErrorSkillFileNotFound;
  std::mutex _groupsLock;
  std::map<std::string, Group> _groups;                                 // by path
  PublishedMap<std::shared_ptr<const ISkill>, std::equal_to<>> _found;  // as they were asked for
};

const SkillFiles::Group& SkillFiles::GetGroup(const std::string& path) {
  std::lock_guard lock(_groupsLock);
  auto known = _groups.find(path);
  if (known != _groups.end()) return known->second;
  Group group;
  if (std::filesystem::exists(path)) {
    ParseFileAt(path, [&](const std::string& json) {
      JsonSkillFileParser::ParseFile(json, *EngineJsonParserWrapper::Instance(), group);
      for (const auto& skill : group) {
        const std::string& message = skill->ExceptionMessage;
        if (!skill->Available) throw Engine::FormatError(skill->Id + ": " + message.substr(0, message.find("\n-- ")));
      }
    });
  }
  return _groups.emplace(path, std::move(group)).first->second;
}

const std::shared_ptr<const ISkill>& SkillFiles::GetSkill(std::string_view skillId) {
  if (const auto* known = _found.Find(skillId)) return *known;
  const std::string id(skillId);
  const std::string group = JsonSkillDataProvider::GetSkillGroupKey(id);
  if (!IsFileName(group)) throw Engine::ArgumentError("No skill can be named '" + id + "'.");
  const std::string path = _folder + group + ".json";
  const Group& skills = GetGroup(path);
  auto found = std::ranges::find_if(skills, [&](const auto& skill) { return Engine::SameText()(skill->Id, id); });
  if (found == skills.end()) throw Engine::KeyNotFoundError("There is no skill '" + id + "'.", path);
  return _found.Add(id, *found);
}

// The rules take what is missing for 0, which no battle survives.
void CheckGlobalVariables(const std::string& path) {
  using enum EGlobalVadovVariable;
  GlobalVariableMap values;
  ParseFileAt(path, [&](const std::string& json) {
    JsonGlobalVadovDataFileParser::ParseFile(json, *EngineJsonParserWrapper::Instance(), values);
    for (EGlobalVadovVariable variable : Engine::EnumValues<EGlobalVadovVariable>()) {
      const bool isUsed = variable != None && variable != RPSDamageUp && variable != RPSDamageDown;
      if (isUsed && !values[size_t(variable)])
        throw Engine::FormatError("There is no " + Engine::EnumName(variable) + ".");
    }
  });
}

class FolderData : public JsonVadovDataProvider {
 public:
  explicit FolderData(const std::string& folder)
      : JsonVadovDataProvider("1", folder + std::string(JsonVadovDataUtility::Global::Paths::Filename), "1", folder,
                              "1", folder, "1", folder, EngineJsonParserWrapper::Instance()),
        _skills(std::make_shared<SkillFiles>(folder)) {
    CheckGlobalVariables(folder + std::string(JsonVadovDataUtility::Global::Paths::Filename));
  }
  const std::shared_ptr<IVadovSkillDataProvider>& GetSkillDataProvider() const override { return _skills; }

 private:
  std::shared_ptr<IVadovSkillDataProvider> _skills;
};

}  // namespace

BattleDataFolder::BattleDataFolder(std::string path)
    : Provider(std::make_shared<FolderData>(path + "/")), _path(std::move(path)) {}

std::vector<std::string> BattleDataFolder::GetCharacters() const {
  static constexpr std::string_view prefix = "stats_";
  std::vector<std::string> characters;
  for (const auto& file : std::filesystem::directory_iterator(_path)) {
    std::string name = file.path().stem().string();
    if (name.starts_with(prefix)) characters.push_back(name.substr(prefix.size()));
  }
  std::ranges::sort(characters);
  return characters;
}

static bool IsThere(const std::string& folder, const std::string& name) {
  return IsFileName(name) && std::filesystem::exists(folder + "/" + name + ".json");
}

bool BattleDataFolder::HasCharacter(const std::string& characterId) const {
  return IsThere(_path, JsonCharacterDataProvider::GetCharacterDataKey(characterId));
}

bool BattleDataFolder::HasBehavior(const std::string& behaviorId) const { return IsThere(_path, behaviorId); }

bool BattleDataFolder::HasSkill(const std::string& skillId) const {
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
  static constexpr auto _scoring = "judge_1_verdict", _achieving = "judge_1_acquittal", _gadget = "herald_1_lucky_horn";
  if (data.HasSkill(_scoring)) {
    _scoringRules.push_back(
        std::make_shared<InjectableScoringRule>("verdict", "verdict", "", 10, _scoring, false, std::nullopt));
  }
  if (data.HasSkill(_achieving)) {
    _achievements.push_back(std::make_shared<InjectableBattleAchievement>("acquitted", _achieving));
  }
  _gadgets = BattleGadgetSetBonus("set", 4, {}, {{int32_t(EStatBoostType::Attack), 1500}});
  if (data.HasSkill(_gadget)) _gadgets.ActivatedInjectableSkills.emplace_back(_gadget);
  for (const std::string& id : data.GetCharacters()) {
    std::string behavior = id + "_ai";
    _characters.push_back({id, data.HasBehavior(behavior) ? behavior : ""});
  }
}

BattleData SampleBattles::Make(int32_t seed) const {
  static constexpr int32_t teamSize = 4;
  SubtractiveRandom random(seed);
  auto pickTeam = [&] {
    std::vector<BattleValidationCharacter> team;
    team.reserve(teamSize);
    std::vector<const Character*> left;  // nobody twice: recorded inputs can't tell twins apart
    for (const Character& character : _characters) left.push_back(&character);
    for (int32_t i = 0; i < teamSize; ++i) {
      const auto place = left.begin() + random.Next(int32_t(left.size()));
      const Character& character = **place;
      left.erase(place);
      team.push_back({.Identifier = character.Id,
                      .RegionIdentifier = "sample",
                      .Level = random.Next(1, 6),
                      .Quality = random.Next(1, 4),
                      .Evolution = random.Next(1, 12),
                      .Behavior = character.Behavior,
                      .Power = random.Next(1000, 9000)});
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
