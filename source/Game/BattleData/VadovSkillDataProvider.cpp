#include "source/Game/BattleData/VadovSkillDataProvider.h"

#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetUtils.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/BattleData/SkillDataAsset.h"
#include "source/Game/BattleData/SkillMapperAsset.h"
#include "source/Game/BattleData/SpecialBuffVfxDependenciesAsset.h"

namespace Quib {

using SkillRef = VadovSkillDataProvider::SkillRef;

const SkillRef& VadovSkillDataProvider::GetSkill(std::string_view skillId) { return GetCharacterSkill(skillId); }

const SkillRef& VadovSkillDataProvider::GetCharacterSkill(std::string_view skillId, std::source_location caller) {
  return _skillCache.FindOrRead(skillId, [&]() -> const auto& { return ReadSkill(std::string(skillId), caller); });
}

const SkillRef& VadovSkillDataProvider::ReadSkill(const std::string& skillId, const std::source_location& caller) {
  std::string group = GetSkillNameFromMapper(skillId);
  if (group.empty()) {
    std::string problem = "Skill not found in mapper. skillId = '" + skillId + "'";
    return ReportMissing(DebugLogHelper::FormatWithCallerInfo(problem, true, caller));
  }
  Engine::Ref<SkillDataAsset> asset = LoadSkillAsset(group);
  if (!asset) return ReportMissing("Skill not found in bundle. " + skillId + " -> " + group);
  for (const SkillRef& skill : asset->GetSkillData()) _skillCache.Add(skill->Id, skill);
  // Adds null only if the group lacks the skill, so that the group isn't read again.
  return _skillCache.Add(skillId, nullptr);
}

const SkillRef& VadovSkillDataProvider::ReportMissing(const std::string& errorMessage) {
  QuibDebug::LogError(errorMessage);
  _onErrorSkillFileNotFound.Raise(errorMessage);
  return _noSkill;
}

void VadovSkillDataProvider::GetSkills(const std::vector<std::string>& skillIds, std::vector<SkillRef>& skills) {
  for (const std::string& id : skillIds) skills.push_back(GetSkill(id));
}

// ---- The mapper

void VadovSkillDataProvider::LoadSkillMapping() {
  _skillMapperAsset =
      BattleDataAssets::LoadFromSkills<SkillMapperAsset>(Battle::JsonVadovDataUtility::Skills::Paths::SKILL_MAPPER);
}

std::string VadovSkillDataProvider::GetSkillNameFromMapper(const std::string& skillId) {
  if (!_skillMapperAsset) LoadSkillMapping();
  return _skillMapperAsset ? TextIn(_skillMapperAsset->SkillMap.Dictionary, skillId) : "";
}

std::vector<std::string> VadovSkillDataProvider::GetAllSkills() {
  if (!_skillMapperAsset) LoadSkillMapping();
  std::vector<std::string> skills;
  if (!_skillMapperAsset) return skills;
  for (const auto& [skillId, group] : _skillMapperAsset->SkillMap.Dictionary) skills.push_back(skillId);
  return skills;
}

// ---- Assets

Engine::Ref<SkillDataAsset> VadovSkillDataProvider::LoadSkillAsset(const std::string& parentSkillName) const {
  return BattleDataAssets::LoadFromSkills<SkillDataAsset>(parentSkillName);
}

Engine::Ref<SpecialBuffVfxDependenciesAsset> VadovSkillDataProvider::LoadSpecialBuffVfxDependencies() {
  // Bundles have it under either name.
  for (const char* name : {AssetBundlePaths::SPECIAL_BUFF_VFX_DEPENDENCIES, "_SpecialBuffVfxDependencies"}) {
    if (_specialBuffVfxDependencies) break;
    _specialBuffVfxDependencies = BattleDataAssets::LoadFromSkills<SpecialBuffVfxDependenciesAsset>(name);
  }
  return _specialBuffVfxDependencies;
}

void VadovSkillDataProvider::UnloadSpecialBuffVfxDependencies() {
  AssetUtils::UnloadAsset(std::exchange(_specialBuffVfxDependencies, {}));
}

}  // namespace Quib
