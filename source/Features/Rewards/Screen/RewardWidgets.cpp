#include "source/Features/Rewards/Screen/RewardWidgets.h"

#include "engine/animation/Animator.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterPieceRewardViewModel, CharacterPiecesViewModel, OnClick);
DESCRIBE(PromotionRewardViewModel, AnimatedPromotionViewModel, OnClick);
DESCRIBE(CommonRewardViewModel, BaseRewardAmountViewModel, ItemName, OwnedAmount, SkipRevealTrigger,
         _revealTriggerName);
DESCRIBE(DefaultRewardViewModel, CommonRewardViewModel, GameItemIcon, IsUnknown, HighlightMaterial, OnClick);
DESCRIBE(GadgetRewardViewModel, CommonRewardViewModel, GadgetSetIconPath, RarityFrame, PrimaryStatIcon, Level, OnClick);

// ---- Rewards of characters

void CharacterPieceRewardViewModel::Draw(CharacterPieceRewardData& reward) {
  const auto character = std::dynamic_pointer_cast<GICharacter>(reward.GameItem);
  ShowPieces(character, reward.Amount, reward.Rarity, reward);
}

void PromotionRewardViewModel::Draw(PromotionRewardData& reward) {
  const auto character = std::dynamic_pointer_cast<GICharacter>(reward.GameItem);
  ShowPromotion(character, reward.Amount, reward.Rarity, reward.IsUnlocked);
}

// ---- Other rewards

void CommonRewardViewModel::Reveal() {
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger(_revealTriggerName);
}

void CommonRewardViewModel::Describe(const std::string& name, const std::string& owned) {
  ItemName = name;
  OwnedAmount = ItemFacts::OwnedTextOf(owned);
}

void DefaultRewardViewModel::Initialize() {
  CommonRewardViewModel::Initialize();
  ListenWhileShown<&DefaultRewardViewModel::HandleItems>(this);
}

void DefaultRewardViewModel::Draw(DefaultRewardData& reward) {
  const auto search = The<ResourceSearchFacade>();
  SkipRevealTrigger = false;
  GameItemIcon = reward.GameItem;
  IsUnknown = !reward.GameItem;
  HighlightMaterial = search && reward.GameItem && search->IsLookingForItemId(reward.GameItem->Id());
  DescribeItem();
  Amount = StringUtils::ToUnitPresentationCommaOnly(reward.Amount);
  SetupAmountValueAndColors(reward.GameItem, reward.IgnoreQuantityCap, true);
}

void DefaultRewardViewModel::DescribeItem() {
  const ItemFacts facts = GameItemIcon.Value() ? ItemFacts::Of(GameItemIcon) : ItemFacts();
  Describe(facts.Name, facts.Count);
}

void GadgetRewardViewModel::Draw(GadgetRewardData& reward) {
  SkipRevealTrigger = false;
  Amount = std::to_string(reward.Amount);
  SetupAmountValueAndColors(nullptr, true, true);
  _look.Clear();
  HandleLook();
  if (reward.PlayerItemDropAsync) {
    _look.Load(*reward.PlayerItemDropAsync, Engine::Bind<&GadgetRewardViewModel::HandleLook>(this));
  }
}
void GadgetRewardViewModel::HandleLook() {
  GadgetSetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
  Level = _look.Gadget ? _look.Gadget->Level : 0;
  const auto kind = _look.Gadget ? _look.Gadget->GetGameItem<GIGadgetDrop>() : nullptr;
  const auto info = kind ? RewardInfoGadget::Of(kind, nullptr) : std::make_shared<RewardInfoGadget>();
  Describe(info->GadgetName, std::to_string(info->OwnedAmount));
}
void GadgetRewardViewModel::OnHide() {
  RewardWidget::OnHide();
  _look.Clear();
}

void GadgetRewardViewModel::Explain(const GadgetRewardData& reward) {
  if (reward.PlayerItemDropAsync) InfoRewardPopupData::OpenGadget(ExplainingState, reward.PlayerItemDropAsync);
}

}  // namespace Quib
