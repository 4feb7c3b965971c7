/*
 * Reads a folder of JSON files and returns the paths that go into each bundle. Two files are known
 * by their names and handled apart. The others are recognised by their members, turned into an
 * asset and written under the name they had. Meanwhile the skills of each group are noted in a
 * mapper, which becomes an asset of its own.
 */
#include "source/Game/BattleData/BattleDataImporter.h"

#include <filesystem>
#include <set>

#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Common/Util/BinaryObjects.h"
#include "source/Game/BattleData/AiBehaviourConditionAsset.h"
#include "source/Game/BattleData/GlobalDataAsset.h"
#include "source/Game/BattleData/PromotionDataProvider.h"
#include "source/Game/BattleData/SkillDataAsset.h"
#include "source/Game/BattleData/SkillMapperAsset.h"
#include "source/Game/BattleData/StatsDataAsset.h"
#include "source/Game/BattleData/SynergyData.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

using Engine::Any;
using Engine::DataAsset;
using Engine::Owned;
using SkillPaths = Battle::JsonVadovDataUtility::Skills::Paths;

template <class Asset>
static Owned<DataAsset> Fill(const Any& data) {
  auto asset = Engine::MakeOwned<Asset>();
  // Json::Fill gets the type's description and a plain Object pointer, so one function serves each
  // kind of asset.
  Engine::Json::Fill(Asset::OwnType, static_cast<Engine::Object*>(asset.get()), data);
  return asset;
}

// Recognises the kind of a file by its members. Returns null if the game doesn't use it.
static Owned<DataAsset> MakeAsset(const std::string& json) {
  Any data = Engine::Json::Parse(json);
  // The first member found decides: a file with both SkillList and CharacterId counts as a group
  // of skills.
  if (data.Has("SkillList")) return Fill<SkillDataAsset>(data);
  if (data.Has("Conditions")) return Fill<AiBehaviourConditionAsset>(data);
  if (data.Has("GlobalData")) return Fill<GlobalDataAsset>(data);
  if (data.Has("TuneUpStatsData")) return Fill<TuneUpStatsAsset>(data);
  if (!data.Has("CharacterId")) return nullptr;
  // A character's file is first read into a record of its own, which ImportFromJSon then converts,
  // so its members needn't match those of the asset.
  auto stats = Engine::MakeOwned<StatsDataAsset>();
  stats->ImportFromJSon(Engine::FromAny<Battle::JsonCharacterDataFile>(data));
  return stats;
}

static std::string Write(DataAsset& asset, const std::string& assetFolder, const std::string& name) {
  asset.Name = name;
  std::string path = assetFolder + "/" + name + ".asset";
  // Drops the opening brace, so that the type can be put in front of the other members: {"a":1}
  // becomes {"type":"T","a":1}.
  std::string members = Engine::Json::Write(asset).substr(1);
  Engine::Files::Write(path, "{\"type\":\"" + asset.GetType().Name() + "\"," + members);
  return path;
}

// The game reads the synergies in the format of stored objects, not as JSON.
static std::string WriteSynergies(const std::string& file, const std::string& assetFolder) {
  using Synergies = std::map<std::string, std::vector<SynergyData>>;  // by skill
  const auto synergies = Engine::Json::Read<Synergies>(Engine::Files::ReadText(file));
  const std::string path = assetFolder + "/" + std::string(SkillPaths::SynergyFileName);
  Engine::Files::Write(path, BinaryObjects::Write(Any(synergies)));
  return path;
}

BattleDataImporter::Assets BattleDataImporter::Import(const std::string& jsonFolder, const std::string& assetFolder) {
  Assets assets;
  SkillMapperAsset mapper;
  std::set<std::filesystem::path> files;  // sorted, so that the same data always give the same bundles
  for (const auto& file : std::filesystem::directory_iterator(jsonFolder)) files.insert(file.path());
  for (const std::filesystem::path& file : files) {
    std::string name = file.stem().string();
    // Both names are checked before MakeAsset, which would judge these files by their members.
    if (name == PromotionDataProvider::File) {  // a plain text for the game, too
      assets.Skills.push_back(file.string());
      continue;
    }
    if (name == SkillPaths::SYNERGY_FILE) {
      assets.Skills.push_back(WriteSynergies(file.string(), assetFolder));
      continue;
    }
    Owned<DataAsset> asset = Battle::ParseFileAt(file.string(), &MakeAsset);
    if (!asset) continue;
    // Null for any asset that isn't a group of skills. Such assets go into the stats bundle and
    // add nothing to the mapper.
    auto* group = dynamic_cast<SkillDataAsset*>(asset.get());
    (group ? assets.Skills : assets.Stats).push_back(Write(*asset, assetFolder, name));
    if (!group) continue;
    // The first entry for a skill stays. If a.json and b.json both list it, it belongs to "a",
    // because the files are sorted.
    for (const Battle::JsonSkillData& skill : group->SkillList) mapper.SkillMap.Dictionary.emplace(skill.SkillId, name);
  }
  // Has to wait for the end of the loop, as any file may add skills.
  assets.Skills.push_back(Write(mapper, assetFolder, std::string(SkillPaths::SKILL_MAPPER)));
  return assets;
}

}  // namespace Quib
