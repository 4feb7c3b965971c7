#pragma once

#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

class ArenaTournamentInfo;
enum class ETournamentState : int32_t;

// What the card of a tournament and its lobby have in common: the tournament, how far it is, what a place in it brings, and
// its art, which is grey before it starts.
class BaseArenaTournamentViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsLoadingAsset, HasTotem;
  PropertyBinding<Engine::Color> CoverColor, RibbonColor;
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;
  PropertyBinding<Engine::Ref<Engine::Material>> CoverMaterial;
  PropertyBinding<bool> IsLoadingTotemImage;  // or the cover, where there is no totem
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage, TotemImageMask;
  PropertyBinding<float> TotemDesaturation;
  PropertyBinding<bool> IsLoadingBackgroundMaterial;
  PropertyBinding<Engine::Ref<Engine::Material>> BackgroundMaterial;
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> Rewards;  // of a place
  PropertyBinding<bool> HasReward, ShowRewardsLoadingWheel;
  PropertyBinding<int32_t> BattlesDone, BattlesCount;  // fought by the player, and allowed
  PropertyBinding<float> BattlesShare;

  void SetData(const Engine::Any& data) override;  // an ArenaTournamentInfo
  void OnHide() override;

 protected:
  virtual bool _mustKeepPreviousContextWhenNull() const = 0;  // it comes back from a popup without its tournament
  void UpdateTournamentState();
  void CountBattles();
  void LoadArt();
  // The player's league in the arena decides what a tournament brings. `then` is also called where it can't be had.
  void AfterLeague(Engine::Callback<void()> then);
  void LoadRewards(int32_t rank, bool enableSpecial);  // after the league
  void ClearRewards();

  std::shared_ptr<ArenaTournamentInfo> _tournament;  // none: nothing is shown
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
  NewestAnswer _league, _drops;
  DESCRIBED(BaseArenaTournamentViewModel)
};

}  // namespace Quib
