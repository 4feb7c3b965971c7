#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

class ArenaTournamentInfo;
enum class EArenaInfoPopupTab : int32_t;
enum class ETournamentState : int32_t;

// Base of the card of a tournament and of its lobby: the tournament and its state, the rewards of a place, and the art,
// which is grey before the start.
class BaseArenaTournamentViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsLoadingAsset, HasTotem;
  PropertyBinding<Engine::Color> CoverColor, RibbonColor;
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;
  PropertyBinding<Engine::Ref<Engine::Material>> CoverMaterial;
  PropertyBinding<bool> IsLoadingTotemImage;  // also while the cover loads, if there is no totem
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage, TotemImageMask;
  PropertyBinding<float> TotemDesaturation;
  PropertyBinding<bool> IsLoadingBackgroundMaterial;
  PropertyBinding<Engine::Ref<Engine::Material>> BackgroundMaterial;
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;  // of a place in the ranking
  PropertyBinding<bool> HasReward, ShowRewardsLoadingWheel;
  PropertyBinding<int32_t> BattlesDone, BattlesCount;  // fought by the player, and allowed
  PropertyBinding<float> BattlesShare;

  void SetData(const Engine::Any& data) override;  // an ArenaTournamentInfo
  void OnHide() override;

 protected:
  virtual bool _mustKeepPreviousContextWhenNull() const = 0;  // true: SetData without a tournament keeps the last one
  void UpdateTournamentState();
  void CountBattles();
  void LoadArt();
  // The rewards depend on the player's league in the arena. `then` is also called if the league can't be loaded.
  void LoadLeague(Engine::Callback<void()> then);
  void LoadRewards(int32_t rank, bool enableSpecial);  // call it in LoadLeague's callback
  void ClearRewards();
  void OpenArenaInfoPopup(EArenaInfoPopupTab startTab) const;

  std::shared_ptr<ArenaTournamentInfo> _tournament;  // null: nothing shows
  ETournamentState _tournamentState{};

 private:
  void ShowArt(const ArenaTournamentAssets& art);
  template <class T>
  void Load(BundleAssetContainer<T>& place, const std::string& path, PropertyBinding<Engine::Ref<T>>& shown,
            PropertyBinding<bool>& isLoading);

  std::string _backgroundGrayEnginePath = "assets/ui/materials/shop_bgs/shop_default_bg_grey_locked";
  float _enableSaturationValue = 0, _disabledSaturationValue = 1;
  TournamentArt _art;
  BundleAssetContainer<Engine::Texture> _icon;
  BundleAssetContainer<Engine::Material> _background;
  LatestResponse _league, _drops;
  DESCRIBED(BaseArenaTournamentViewModel)
};

}  // namespace Quib
