#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/ResourceSearch/ItemSource.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GICharacter;
class GIModel;
enum class ECharacterRarity : int32_t;

// A place where the player can get an item: a crate in a bank, a wheel, a store, a leaderboard, a war …
class FindResourcesPopupItemViewModel : public ViewModelOf<ItemSource> {
 public:
  PropertyBinding<int32_t> TypeIndex;  // 1 a crate, 2 a mission, 3 a wheel, 4 any other; 0: nothing is shown
  PropertyBinding<std::string> Title, Description, RegionName;

  // ---- The place's picture: one of these
  PropertyBinding<std::shared_ptr<GIModel>> Image;
  PropertyBinding<bool> EnableBundleCampaignRawStoreIcon, EnableDownloadableStoreIcon, EnableRawImageStoreIcon;
  PropertyBinding<std::string> RawImagePath, DownloadableRawImagePath;
  PropertyBinding<Quib::RawImageBindingSetup> RawImageSetup;

  // ---- Only for a crate: the time until it opens
  PropertyBinding<int32_t> CrateRarity;
  PropertyBinding<bool> EnableCrateTimer;
  PropertyBinding<std::string> CrateTimer;

  // ---- Only for a mission: the character on it
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<ECharacterRarity> CharacterRarity;

  void OnShow() override;
  void OnHide() override;
  void OnClickGo();

 private:
  void ShowCrate();
  void ShowMission();
  void ShowWheel();
  void ShowWheelIcon();
  void ShowStage();
  void ShowStore(const std::string& title);
  void ShowProduct();
  void ShowLeaderboard();
  void ShowPlace();
  void ShowPicture(std::string path);
  void ShowLeague(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId);

  std::string _cratesStoreKey = "findresources_crates_store", _toonsStoreKey = "find_resources_store_toons",
              _characterTasksKey = "findresources_char_missions", _zaphWheelKey = "findresources_zaph_wheel",
              _campaignActKey = "campaign_chapter_act", _campaignStageKey = "find_resources_stage",
              _storeKey = "store_loc_key";
  ServerCountdown _clock{CrateTimer};
  LeaderboardLeaguePalleteLoader _league;
  DESCRIBED(FindResourcesPopupItemViewModel)
};

}  // namespace Quib
