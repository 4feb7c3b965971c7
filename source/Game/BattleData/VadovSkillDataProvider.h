#pragma once

#include <source_location>

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Game/BattleData/BattleDataAssets.h"

namespace Quib {

struct SkillDataAsset;
struct SkillMapperAsset;
struct SpecialBuffVfxDependenciesAsset;

// The skills of the skills bundle. They are stored in groups, and a whole group is read when one of its skills is
// needed.
class VadovSkillDataProvider : public Battle::IVadovSkillDataProvider {
 public:
  using SkillRef = std::shared_ptr<const Battle::ISkill>;

  explicit VadovSkillDataProvider(std::string version) : _version(std::move(version)) {}
  const std::string& Version() const override { return _version; }
  const SkillRef& GetSkill(std::string_view skillId) override;
  // Returns null for an unknown skill. If the mapper doesn't list it, logs an error that names the caller.
  const SkillRef& GetCharacterSkill(std::string_view skillId,
                                    std::source_location caller = std::source_location::current());
  void GetSkills(const std::vector<std::string>& skillIds, std::vector<SkillRef>& skills) override;
  void ClearCache() override { _skillCache.Forget(); }
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return _onErrorSkillFileNotFound; }

  // Main thread only
  std::vector<std::string> GetAllSkills();                         // ids
  std::string GetSkillNameFromMapper(const std::string& skillId);  // of the group; "" when no group has it
  void LoadSkillMapping();
  Engine::Ref<SkillDataAsset> LoadSkillAsset(const std::string& parentSkillName) const;
  Engine::Ref<SpecialBuffVfxDependenciesAsset> LoadSpecialBuffVfxDependencies();
  void UnloadSpecialBuffVfxDependencies();

 private:
  const SkillRef& ReadSkill(const std::string& skillId, const std::source_location& caller);
  const SkillRef& ReportMissing(const std::string& errorMessage);

  const std::string _version;
  BattleDataCache<Battle::ISkill> _skillCache;
  Engine::Ref<SkillMapperAsset> _skillMapperAsset;  // gone with its bundle
  Engine::Ref<SpecialBuffVfxDependenciesAsset> _specialBuffVfxDependencies;
  Engine::Event<const std::string&> _onErrorSkillFileNotFound;
};

}  // namespace Quib
