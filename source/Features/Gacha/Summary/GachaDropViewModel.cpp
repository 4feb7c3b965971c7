#include "source/Features/Gacha/Summary/GachaDropViewModel.h"

#include "engine/render/Texture.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaDropViewModel, ViewModel, Visible, IsJackpot, Amount, IsCharacter, GameItem, AmountText, GadgetLevel,
         GadgetSetIconPath, RarityFrame, PrimaryStatIcon, IsLoading, OnRewardClicked);

void GachaDropViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* info = data.As<GachaDropRewardInfo>();
  _info = info ? *info : GachaDropRewardInfo();
}

void GachaDropViewModel::OnShow() {
  ClearBindings();
  ViewModel::OnShow();
  const auto& drop = _info.GachaDrop;
  if (!drop) return;
  drop->OnPrizePopIn.Add(Engine::Bind<&GachaDropViewModel::PopIn>(this));
  Visible = drop->Visible;
  IsJackpot = drop->IsJackpot;
  Amount = "+" + StringUtils::ToUnitPresentationCommaOnly(_info.PlayerItemDropAsync ? 1 : drop->Amount);
  if (_info.PlayerItemDropAsync) {
    GadgetSetIconPath = drop->PicturePath;
    IsLoading = drop->PicturePath.empty();
    _look.Load(*_info.PlayerItemDropAsync, Engine::Bind<&GachaDropViewModel::HandleLook>(this));
    return;
  }
  GameItem = The<GameItemFacade>()->GetModelById(drop->ItemId);
  IsCharacter = drop->ItemType == GameItemType::CharacterPiece;
  if (drop->ItemType == GameItemType::Material) {
    const int32_t owned = The<InventoryFacade>()->GetItemQuantity(drop->ItemId);
    AmountText = ItemFacts::OwnedTextOf(StringUtils::ToUnitPresentationCommaOnly(owned));
  }
}

void GachaDropViewModel::OnHide() {
  if (_info.GachaDrop) _info.GachaDrop->OnPrizePopIn.Remove(Engine::Bind<&GachaDropViewModel::PopIn>(this));
  _look.Clear();
  ViewModel::OnHide();
}

void GachaDropViewModel::PopIn() { Visible = true; }

void GachaDropViewModel::HandleLook() {
  IsLoading = false;
  GadgetLevel = _look.Gadget ? std::to_string(_look.Gadget->Level) : "";
  GadgetSetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
}

void GachaDropViewModel::OnRewardClicked() {
  if (!_info.GachaDrop) return;
  if (_info.PlayerItemDropAsync) {
    InfoRewardPopupData::OpenGadget(RewardsStates::INFO_REWARDS_SUMMARY, _info.PlayerItemDropAsync);
  } else {
    The<RewardPopupFacade>()->ShowInfoRewardPopup(_info.GachaDrop->ItemId);
  }
}

}  // namespace Quib
