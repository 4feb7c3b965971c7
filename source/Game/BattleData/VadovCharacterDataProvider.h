#pragma once

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Game/BattleData/BattleDataAssets.h"

namespace Quib {

struct StatsDataAsset;

// The characters of the stats bundle. One that it lacks is an empty record.
class VadovCharacterDataProvider : public Battle::IVadovCharacterDataProvider {
 public:
  explicit VadovCharacterDataProvider(std::string version) : _version(std::move(version)) {}
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const Battle::CharacterData>& GetCharacterData(std::string_view characterId) override;
  void Preload(std::string_view characterId) override { GetCharacterData(characterId); }
  static Engine::Ref<StatsDataAsset> LoadStatsAsset(std::string_view characterId);  // null: no such character

 private:
  const std::string _version;
  BattleDataCache<Battle::CharacterData> _characterCache;
};

}  // namespace Quib
