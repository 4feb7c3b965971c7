#include "source/Features/Rewards/Purchased/Unused/StorePurchasedMaterialViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StorePurchasedMaterialViewModel, BaseRewardAmountViewModel, MaterialIcon, HighlightMaterial, IsCharacter,
         TazoIndex, IsGadget, GadgetSetIconPath, RarityFrame, PrimaryStatIcon, Level, OnClick);

void StorePurchasedMaterialViewModel::SetData(const Engine::Any& data) {
  BaseRewardAmountViewModel::SetData(data);
  Forget();
  _purchase = data.TryShare<StorePurchasedMaterialData>();
  if (_purchase)
    _purchase->MaterialRevealing.Add(Engine::Bind<&StorePurchasedMaterialViewModel::HandleRevealing>(this));
}

void StorePurchasedMaterialViewModel::OnShow() {
  BaseRewardAmountViewModel::OnShow();
  if (!_purchase) return;
  const auto& item = _purchase->MaterialGameItem;
  Amount = StringUtils::ToUnitPresentationCommaOnly(_purchase->Amount);
  SetupAmountValueAndColors(item, _purchase->IgnoreQuantityCap, true);
  MaterialIcon = _purchase->PlayerItemDropAsync ? nullptr : item;
  _look.Clear();
  HandleLook();
  if (_purchase->PlayerItemDropAsync) {
    _look.Load(*_purchase->PlayerItemDropAsync, Engine::Bind<&StorePurchasedMaterialViewModel::HandleLook>(this));
  }
  const auto search = The<ResourceSearchFacade>();
  HighlightMaterial = search && item && search->IsLookingForItemId(item->Id());
  const auto character = item ? The<CharacterFacade>()->GetCharacterByGameItemId(item->Id()) : nullptr;
  IsCharacter = character != nullptr;
  TazoIndex = character ? The<CharacterFacade>()->GetTazoIndexByCharacterId(item->Id(), 1) : Indexed2DValue();
}
void StorePurchasedMaterialViewModel::HandleLook() {
  IsGadget = _look.Gadget != nullptr;
  GadgetSetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
  Level = _look.Gadget ? _look.Gadget->Level : 0;
}

void StorePurchasedMaterialViewModel::OnHide() {
  BaseRewardAmountViewModel::OnHide();
  Forget();
}
void StorePurchasedMaterialViewModel::Forget() {
  if (_purchase)
    _purchase->MaterialRevealing.Remove(Engine::Bind<&StorePurchasedMaterialViewModel::HandleRevealing>(this));
  _purchase = nullptr;
  _isRevealed = false;
  _look.Clear();
}

void StorePurchasedMaterialViewModel::HandleRevealing() {
  _isRevealed = true;
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger("reveal");
}

void StorePurchasedMaterialViewModel::OnClick(Engine::Ref<Engine::UiRect> clickedRect) {
  if (!_isRevealed) return;
  if (const auto& gadget = _purchase->PlayerItemDropAsync) {
    InfoRewardPopupData::OpenGadget(RewardsStates::INFO_REWARDS_SUMMARY, gadget);
  } else {
    Morvent::MessageRouter::RaiseMessage(
        ShowRewardTooltipMessage{.RewardRect = clickedRect, .GameItem = _purchase->MaterialGameItem});
  }
}

}  // namespace Quib
