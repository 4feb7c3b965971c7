#pragma once

#include <map>

#include "source/Game/Screens/UIPaletteLoader.h"

namespace Quib {

namespace Client {
enum class TEAssetType : int32_t;
}

struct LeaderboardLeagueAssets {
  Engine::Ref<UIPaletteAsset> Pallete;  // null: it couldn't be loaded
  std::string LeagueName;               // in capitals; set by LeaderboardFacade::LoadLeaderboardLeagueAssets
};

// Loads the look of a league for a screen, which disposes of it when it is hidden. Only the last call gets its
// callback; if the look can't be loaded, Pallete is null.
class LeaderboardLeaguePalleteLoader : public Engine::Object {
 public:
  using Loaded = Engine::Callback<void(const LeaderboardLeagueAssets&, const std::string& leagueAssetId)>;

  void LoadLeagueAssetsAsync(const std::string& assetPath, Loaded callback);
  // Takes the asset that the league names as its icon.
  void LoadLeagueAssetsAsync(const std::map<Client::TEAssetType, std::string>& assetMap, Loaded callback);
  void Dispose();

 private:
  UIPaletteLoader _paletteLoader;
  std::string _leagueAssetId;  // in the catalogue
};

}  // namespace Quib
