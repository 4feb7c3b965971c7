/*
 * Fills a card when it shows and empties it when it hides. OnShow sets the texts and the lock at
 * once, while LoadArt requests the art and a callback puts it in later. Derived cards supply the
 * item, the lock and the stars through the virtual methods.
 */
#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignAssets.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseCampaignCardViewModel, ViewModel, Title, GameItemName, Counter, Unlocked, Ready, Status, CardBackground,
         CardImage, CoverMaterial, RibbonMaterial);

void BaseCampaignCardViewModel::OnShow() {
  ViewModel::OnShow();
  // This must come before LoadArt, which reads Unlocked to choose the loading status.
  Unlocked = !IsLocked();
  Counter = GetFormattedStarProgress();
  const auto item = GetAssetMappingSource();
  // Called even without an item, so that art from an earlier use is cleared.
  LoadArt(item ? item->AssetsMap()[EAssetType::Model] : "");
  if (!item) return;
  Title = Engine::ToUpper(Localized(CampaignTexts::TitleKey(*item)));
  GameItemName = item->Name();
}

void BaseCampaignCardViewModel::OnHide() {
  ClearArt();
  ViewModel::OnHide();
}

void BaseCampaignCardViewModel::ClearArt() {
  // Drops the pending callback first, so that a late response can't put old art on the cleared
  // card.
  _newestArt.Forget();
  AssetHandleHelper::Clear(_art);
  CardBackground = CardImage = nullptr;
  CoverMaterial = RibbonMaterial = nullptr;
  Status = ELoadStatus::LoadingLocked;
  Ready = false;
}

void BaseCampaignCardViewModel::LoadArt(const std::string& assetId) {
  ClearArt();
  if (Unlocked) Status = ELoadStatus::LoadingUnlocked;
  if (assetId.empty()) return;
  const auto show = [this](const AssetHandleRef& handle) {
    const auto art = handle->Asset().As<CampaignAssets>();
    // An asset of another type leaves Ready false and the status at loading.
    if (!art) return;
    CardBackground = art->Background;
    CardImage = art->Cover;
    CoverMaterial = art->CoverMaterial;
    RibbonMaterial = art->StripeColor;
    Status = ELoadStatus::Ready;
    // Set last, so that whatever reacts to it finds the textures and materials in place.
    Ready = true;
  };
  _art = The<AssetFacade>()->GetAssetByIdAsync(assetId, _newestArt.MakeCallback(show));
}

}  // namespace Quib
