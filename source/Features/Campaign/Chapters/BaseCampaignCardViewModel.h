#pragma once

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GIBaseItem;

// The card of a campaign, a chapter or a tower. Its art, a CampaignAssets, is loaded after the card shows.
class BaseCampaignCardViewModel : public ViewModel {
 public:
  NESTED_ENUM(ELoadStatus, LoadingLocked = 0, LoadingUnlocked = 1, Ready = 2);

  PropertyBinding<std::string> Title, GameItemName;
  PropertyBinding<std::string> Counter;  // stars, "3/9"
  PropertyBinding<bool> Unlocked;
  PropertyBinding<bool> Ready;  // the art is loaded
  PropertyBinding<ELoadStatus> Status;
  PropertyBinding<Engine::Ref<Engine::Texture>> CardBackground, CardImage;
  PropertyBinding<Engine::Ref<Engine::Material>> CoverMaterial, RibbonMaterial;

  void OnShow() override;
  void OnHide() override;

 protected:
  virtual std::shared_ptr<GIBaseItem> GetAssetMappingSource() const { return nullptr; }  // whose title and art show
  virtual bool IsLocked() const { return false; }
  virtual std::string GetFormattedStarProgress() const { return ""; }
  void LoadArt(const std::string& assetId);  // loads this art instead of the item's; "": none

 private:
  void ClearArt();

  AssetHandleRef _art;
  LatestResponse _newestArt;
  DESCRIBED(BaseCampaignCardViewModel)
};

}  // namespace Quib
