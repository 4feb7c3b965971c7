#pragma once

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GIBaseItem;

// A card that leads to a fight: of a campaign, a chapter, a tower. Its art, a CampaignAssets, comes later than the card.
class BaseCampaignCardViewModel : public ViewModel {
 public:
  NESTED_ENUM(ELoadStatus, LoadingLocked = 0, LoadingUnlocked = 1, Ready = 2);

  PropertyBinding<std::string> Title, GameItemName;
  PropertyBinding<std::string> Counter;  // stars, "3/9"
  PropertyBinding<bool> Unlocked;
  PropertyBinding<bool> Ready;  // the art is there
  PropertyBinding<ELoadStatus> Status;
  PropertyBinding<Engine::Ref<Engine::Texture>> CardBackground, CardImage;
  PropertyBinding<Engine::Ref<Engine::Material>> CoverMaterial, RibbonMaterial;

  void OnShow() override;
  void OnHide() override;

 protected:
  virtual std::shared_ptr<GIBaseItem> GetAssetMappingSource() const { return nullptr; }  // whose title and art it shows
  virtual bool IsLocked() const { return false; }
  virtual std::string GetFormattedStarProgress() const { return ""; }
  void LoadArt(const std::string& assetId);  // of the catalogue, in place of what the card shows; "": none

 private:
  void ClearArt();

  AssetHandleRef _art;
  NewestAnswer _newestArt;
  DESCRIBED(BaseCampaignCardViewModel)
};

}  // namespace Quib
