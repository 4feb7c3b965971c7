#include "source/Features/GiftGrab/Popups/GiftGrabIntroPopupViewModel.h"

#include "engine/scene/Scene.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabInfoPopupViewModel, InitializableViewModel, Title, Description, ClosePopup);
DESCRIBE(GiftGrabIntroPopupViewModel, GiftGrabInfoPopupViewModel, CostToEnter, HasCostToPlay, PlayAgainItem,
         BackgroundImage, CharacterImage, ForegroundImage, OnClickEnterGiftGrab, _parent, _layer);

using Morvent::UIManager;
using Texts = GiftGrabConstants;

// ---- The explanation

void GiftGrabInfoPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto config = The<GiftGrabFacade>()->CurrentConfig();
  const auto textOf = [&config](const char* role, const char* otherwise) -> std::string {
    return config ? config->TextOf(role, otherwise) : otherwise;
  };
  Title = textOf(Texts::GIFT_GRAB_INFO_POPUP_TITLE_ASSET_MAP_KEY, Texts::GIFT_GRAB_INFO_POPUP_TITLE_FALLBACK);
  Description =
      textOf(Texts::GIFT_GRAB_INFO_POPUP_DESCRIPTION_ASSET_MAP_KEY, Texts::GIFT_GRAB_INFO_POPUP_DESCRIPTION_FALLBACK);
}
void GiftGrabInfoPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

// ---- The invitation

void GiftGrabIntroPopupViewModel::SetData(const Engine::Any& data) {
  GiftGrabInfoPopupViewModel::SetData(data);
  _layer = int32_t(data.ToInt(_layer));
}
void GiftGrabIntroPopupViewModel::ClosePopup() { UIManager::Instance().DisableLayer(_layer); }
void GiftGrabIntroPopupViewModel::OnClickEnterGiftGrab() { The<GiftGrabFacade>()->TryToEnterGiftGrab({}, {}); }

void GiftGrabIntroPopupViewModel::OnShow() {
  GiftGrabInfoPopupViewModel::OnShow();
  ShowCost();
  LoadArt();
}

void GiftGrabIntroPopupViewModel::HandleDestruction() {
  AssetHandleHelper::Clear(_art);
  GiftGrabInfoPopupViewModel::HandleDestruction();
}

void GiftGrabIntroPopupViewModel::ShowCost() {
  const auto facade = The<GiftGrabFacade>();
  const auto price = facade->GetPlayAgainPrice();
  HasCostToPlay = price && price->Amount > 0 && !facade->CurrentStatus()->IsGiftGrabRunning;
  if (!HasCostToPlay) return;
  CostToEnter = StringUtils::ToUnitPresentationCommaOnly(price->Amount);
  PlayAgainItem = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(price->ItemId);
}

void GiftGrabIntroPopupViewModel::LoadArt() {
  const auto config = The<GiftGrabFacade>()->CurrentConfig();
  if (_art || !config) return;
  const auto show = [this](const AssetHandleRef& handle) {
    if (const auto art = handle->Asset().As<GiftGrabIntroLoginPopupConfig>()) return ShowArt(*art);
    AssetHandleHelper::Clear(_art);
  };
  _art = The<AssetFacade>()->GetAssetByIdAsync(config->AssetsMap[EAssetType::GiftGrabInfoPopupBackground],
                                               _newestArt.MakeCallback(show));
}

void GiftGrabIntroPopupViewModel::ShowArt(const GiftGrabIntroLoginPopupConfig& art) {
  BackgroundImage = RawImageBindingSetup{ERawImageBindingState::On, art.BackgroundImage};
  CharacterImage = art.CharacterImage;
  if (art.ForegroundImage) ForegroundImage = art.ForegroundImage;
  if (!_parent) return;
  if (art.ParticlesObject && !std::exchange(_hasParticles, true)) Engine::Copy(*art.ParticlesObject, _parent);
  if (art.SpecialObject && !std::exchange(_hasSpecialObject, true)) Engine::Copy(*art.SpecialObject, _parent);
}

}  // namespace Quib
