#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"

#include "protocol/assets.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void LeaderboardLeaguePalleteLoader::LoadLeagueAssetsAsync(const std::string& assetPath, Loaded callback) {
  _paletteLoader.LoadPaletteAsync(
      assetPath, Engine::Bind(this, [this, callback = std::move(callback)](const PaletteAsset& loaded) {
        callback({.Pallete = loaded.Palette}, std::string(_leagueAssetId));  // a copy, as the callback may call Dispose
      }));
}

void LeaderboardLeaguePalleteLoader::LoadLeagueAssetsAsync(const std::map<Client::TEAssetType, std::string>& assetMap,
                                                           Loaded callback) {
  Dispose();
  const auto icon = assetMap.find(Client::TEAssetType::ICON);
  if (icon != assetMap.end()) _leagueAssetId = icon->second;
  const std::string path = icon == assetMap.end() ? "" : The<AssetFacade>()->GetAssetEnginePath(icon->second);
  if (!path.empty()) return LoadLeagueAssetsAsync(path, std::move(callback));
  callback({}, std::string(_leagueAssetId));
}

void LeaderboardLeaguePalleteLoader::Dispose() {
  _paletteLoader.Dispose();
  _leagueAssetId.clear();
}

}  // namespace Quib
