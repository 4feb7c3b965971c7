#pragma once

#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/GlobalVariables.h"
#include "source/Battle/DataImport/Providers.h"

namespace Quib::Battle {

struct EngineJsonParserWrapper : IJsonParser {
  static const std::shared_ptr<const IJsonParser>& Instance();
  void Fill(std::string_view json, const Engine::Type& type, void* record) const override;
};

// A skill that is missing or invalid is either logged, and the battle goes on without it, or it is an error.
enum class SkillErrorMode : uint8_t { Log, Throw };

// Loads skills from files that contain a group each. A group is read only once, unless the cache is cleared, because
// rules compare skills by their address.
class JsonSkillDataProvider : public IVadovSkillDataProvider {
 public:
  JsonSkillDataProvider(std::string version, std::string skillsFolder, std::shared_ptr<const IJsonParser> jsonParser,
                        SkillErrorMode errorMode = SkillErrorMode::Log);
  const std::string& Version() const override { return _version; }
  // Throws ArgumentError for an id that belongs to no group, and FormatError if the file is invalid. With
  // SkillErrorMode::Throw, it also throws KeyNotFoundError instead of returning null.
  const std::shared_ptr<const ISkill>& GetSkill(std::string_view skillId) override;
  void GetSkills(const std::vector<std::string>& skillIds, std::vector<std::shared_ptr<const ISkill>>& skills) override;
  void ClearCache() override;
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return _onErrorSkillFileNotFound; }
  static std::string GetSkillGroupKey(std::string_view skillName);  // "fox_strike_2": "ac_fox_strike"; ArgumentError

 private:
  bool LoadGroup(const std::string& group, const std::string& path);  // false: no such file
  void ParseSkillFile(std::string_view json);

  std::string _version, _skillsFolder;
  std::shared_ptr<const IJsonParser> _jsonParser;
  const SkillErrorMode _errorMode;
  Engine::Event<const std::string&> _onErrorSkillFileNotFound;
  PublishedMap<std::shared_ptr<const ISkill>> _loadedSkills;
  std::mutex _lock;  // of the groups
  std::set<std::string> _loadedGroups;
};

// Reads all battle data from folders of JSON files.
class JsonVadovDataProvider : public IVadovDataProvider {
 public:
  JsonVadovDataProvider(std::string globalDataVersion, const std::string& globalDataFilePath, std::string statsVersion,
                        std::string statsDirectory, std::string skillsVersion, std::string skillsDirectory,
                        std::string aiVersion, std::string aiDirectory, std::shared_ptr<const IJsonParser> jsonParser,
                        SkillErrorMode skillErrorMode = SkillErrorMode::Log);
  const std::shared_ptr<IGlobalVadovDataProvider>& GetGlobalDataProvider() const override {
    return _globalDataProvider;
  }
  const std::shared_ptr<IVadovCharacterDataProvider>& GetCharacterDataProvider() const override {
    return _characterDataProvider;
  }
  const std::shared_ptr<IVadovSkillDataProvider>& GetSkillDataProvider() const override { return _skillDataProvider; }
  const std::shared_ptr<IVadovAIBehaviorDataProvider>& GetAIBehaviorDataProvider() const override {
    return _aiBehaviorProvider;
  }

 private:
  std::shared_ptr<IGlobalVadovDataProvider> _globalDataProvider;
  std::shared_ptr<IVadovCharacterDataProvider> _characterDataProvider;
  std::shared_ptr<IVadovSkillDataProvider> _skillDataProvider;
  std::shared_ptr<IVadovAIBehaviorDataProvider> _aiBehaviorProvider;
};

}  // namespace Quib::Battle
