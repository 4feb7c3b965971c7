#include "source/Battle/DataImport/JsonProviders.h"

#include <chrono>
#include <filesystem>
#include <optional>
#include <thread>

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Battle/DataImport/SkillFileParser.h"

namespace Quib::Battle {

const std::shared_ptr<const IJsonParser>& EngineJsonParserWrapper::Instance() {
  static const std::shared_ptr<const IJsonParser> instance = std::make_shared<EngineJsonParserWrapper>();
  return instance;
}

void EngineJsonParserWrapper::Fill(std::string_view json, const Engine::Type& type, void* record) const {
  Engine::Json::Fill(type, record, Engine::Json::Parse(json));
}

JsonSkillDataProvider::JsonSkillDataProvider(std::string version, std::string skillsFolder,
                                             std::shared_ptr<const IJsonParser> jsonParser, SkillErrorMode errorMode)
    : _version(std::move(version)),
      _skillsFolder(std::move(skillsFolder)),
      _jsonParser(std::move(jsonParser)),
      _errorMode(errorMode) {}

std::string JsonSkillDataProvider::GetSkillGroupKey(std::string_view skillName) {
  return JsonVadovDataUtility::Skills::GetCurrentSkillGroupKey(skillName);
}

const std::shared_ptr<const ISkill>& JsonSkillDataProvider::GetSkill(std::string_view skillId) {
  if (const auto* known = _loadedSkills.Find(skillId)) return *known;
  std::string id(skillId);
  std::string group = GetSkillGroupKey(id);
  std::string path = (std::filesystem::path(_skillsFolder) / (group + ".json")).string();
  bool isThere = false;
  const bool shouldThrow = _errorMode == SkillErrorMode::Throw;
  if (IsFileName(group)) {
    isThere = LoadGroup(group, path);
    if (!isThere && !shouldThrow) {  // the file may be being replaced
      std::this_thread::sleep_for(std::chrono::milliseconds(300));
      isThere = LoadGroup(group, path);
    }
  }
  const auto* known = isThere ? _loadedSkills.Find(id) : nullptr;
  if (known) return *known;
  if (shouldThrow) throw Engine::KeyNotFoundError("Unknown skill: '" + id + "'.", path);
  if (isThere) {
    Engine::Log::Error("Could not find skill '" + id + "' on skill file " + path + ".");
    return _noSkill;
  }
  std::string error = "Could not find skill '" + id + "' because skill file '" + path + "' was not found.";
  Engine::Log::Error(error);
  _onErrorSkillFileNotFound.Raise(error);
  return _noSkill;
}

void JsonSkillDataProvider::ParseSkillFile(std::string_view json) {
  std::vector<std::shared_ptr<const ISkill>> skills;
  JsonSkillFileParser::ParseFile(json, *_jsonParser, skills);
  for (const auto& skill : skills) {
    if (skill->Available) continue;
    const std::string& message = skill->ExceptionMessage;
    if (_errorMode == SkillErrorMode::Throw) {
      throw Engine::FormatError(skill->Id + ": " + message.substr(0, message.find("\n-- ")));
    }
    Engine::Log::Error("[JsonSkillDataProvider::ParseSkillFile] Loading invalid skill '" + skill->Id +
                       "'\nException message:\n" + message);
  }
  for (const auto& skill : skills) _loadedSkills.Add(skill->Id, skill);
}

bool JsonSkillDataProvider::LoadGroup(const std::string& group, const std::string& path) {
  std::lock_guard lock(_lock);
  if (_loadedGroups.contains(group)) return true;
  std::optional<std::string> json = ReadFile(path);
  if (!json) return false;
  ParseTextOf(path, *json, [&](const std::string& text) { ParseSkillFile(text); });
  _loadedGroups.insert(group);
  return true;
}

void JsonSkillDataProvider::GetSkills(const std::vector<std::string>& skillIds,
                                      std::vector<std::shared_ptr<const ISkill>>& skills) {
  for (const std::string& id : skillIds) skills.push_back(GetSkill(id));
}

void JsonSkillDataProvider::ClearCache() {
  std::lock_guard lock(_lock);
  _loadedSkills.Forget();
  _loadedGroups.clear();
}

JsonVadovDataProvider::JsonVadovDataProvider(std::string globalDataVersion, const std::string& globalDataFilePath,
                                             std::string statsVersion, std::string statsDirectory,
                                             std::string skillsVersion, std::string skillsDirectory,
                                             std::string aiVersion, std::string aiDirectory,
                                             std::shared_ptr<const IJsonParser> jsonParser,
                                             SkillErrorMode skillErrorMode)
    : _globalDataProvider(
          std::make_shared<JsonGlobalVadovDataProvider>(std::move(globalDataVersion), globalDataFilePath, *jsonParser)),
      _characterDataProvider(
          std::make_shared<JsonCharacterDataProvider>(std::move(statsVersion), std::move(statsDirectory), jsonParser)),
      _skillDataProvider(std::make_shared<JsonSkillDataProvider>(std::move(skillsVersion), std::move(skillsDirectory),
                                                                 jsonParser, skillErrorMode)),
      _aiBehaviorProvider(
          std::make_shared<JsonAIBehaviorProvider>(std::move(aiVersion), std::move(aiDirectory), jsonParser)) {}

}  // namespace Quib::Battle
