#include "source/Features/Gacha/Prizes/GachaPrizeGenericListViewModel.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/Prizes/GachaPrizeItemGenericListViewModel.h"
#include "source/Features/Gacha/Prizes/PrizeName.h"
#include "source/Features/Gacha/Prizes/PrizeViewModels.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/Screen/RewardAnchors.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaPrizeGenericListViewModel, InitializableViewModel, ShowsPrize, SkipIntro, TextAmount, ItemName,
         ItemAmount, ComboAmountIndex, ShowInfo, _itemTemplate, _rareItemTemplate, _poolSize, _rarePoolSize,
         _genericPrizeCharacter, _genericPrizeMaterial, _genericPrizeGadget, _genericPrizeAmount, _amountStartFollow,
         TurnOffOnTime, DisableDelayItem, DisableDelayCharacter);

using Morvent::MessageRouter;

// ---- Lifecycle

void GachaPrizeGenericListViewModel::Initialize() {
  _icons = MakePool(_itemTemplate, _poolSize);
  _rareIcons = MakePool(_rareItemTemplate, _rarePoolSize);
  using Self = GachaPrizeGenericListViewModel;
  ListenWhileShown<&Self::HandlePrize, &Self::HandleSkip, &Self::HandleReward, &Self::HandleDrops,
                   &Self::HandleCharacterDrops>(this);
}
void GachaPrizeGenericListViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ShowsPrize = SkipIntro = false;
}
void GachaPrizeGenericListViewModel::OnHide() {
  StopRoutine(_skipping);
  RemovePrize();
  for (const auto& [icon, pool] : _flying) {
    if (icon) icon->Owner().SetActive(false);
    if (icon) icon->State = GenericPrizeState::Free;
  }
  HandleLateFrame();
  InitializableViewModel::OnHide();
}

// ---- A prize

void GachaPrizeGenericListViewModel::HandlePrize(const OnGachaDropSpinEnd& message) {
  const auto& prize = message.GachaDrop;
  const auto item = prize ? The<GameItemFacade>()->GetModelById(prize->ItemId) : nullptr;
  if (!item && (!prize || prize->PicturePath.empty())) return EndPrize();
  if (item) ShowTexts(*item, prize->Amount, !prize->IsJackpot);
  const auto drop = std::make_shared<GIItemDropEntity>(prize->ItemId, prize->Amount, prize->IsSpecialDrop, true);
  drop->SetBaseValue(prize->FeedbackBaseAmount);
  const View view = item ? ViewFor(prize->ItemType) : _genericPrizeMaterial;
  Present(view ? view : _genericPrizeMaterial, drop);
  const auto goods = item || !_prize ? nullptr : _prize->Find<PrizeMaterialViewModel>();
  if (goods) goods->ShowUnknownGadgets(*prize);
}

GachaPrizeGenericListViewModel::View GachaPrizeGenericListViewModel::ViewFor(GameItemType type) const {
  return type == GameItemType::CharacterPiece ? _genericPrizeCharacter
         : type == GameItemType::Material     ? _genericPrizeMaterial
         : type == GameItemType::GadgetDrop   ? _genericPrizeGadget
                                              : View();
}

void GachaPrizeGenericListViewModel::ShowTexts(const GIModel& item, int32_t amount, bool showsInfo) {
  const std::string name = showsInfo ? PrizeNameOf(item) : "";
  ItemName = name;
  ItemAmount = showsInfo ? amount : 0;
  TextAmount = showsInfo ? name + "\n+" + std::to_string(amount) : "";
  ShowInfo = showsInfo;
}

void GachaPrizeGenericListViewModel::Present(const View& view, const Drop& drop) {
  RemovePrize();
  if (!view) return EndPrize();
  _prize = view;
  ShowsPrize = true;
  view->SetActive(true);
  if (const auto viewModel = view->Find<ViewModel>()) {
    viewModel->SetData(drop);
    viewModel->OnShow();
  }
  if (TurnOffOnTime)
    _leaving = StartRoutine(Leave(view == _genericPrizeAmount ? DisableDelayItem : DisableDelayCharacter));
}
Engine::Routine GachaPrizeGenericListViewModel::Leave(float seconds) {
  co_await Engine::Seconds(seconds);
  EndPrize();
}

void GachaPrizeGenericListViewModel::RemovePrize() {
  StopRoutine(_leaving);
  ShowsPrize = false;
  const View prize = std::exchange(_prize, {});
  if (!prize) return;
  prize->SetActive(false);
  if (const auto viewModel = prize->Find<ViewModel>()) viewModel->OnHide();
}
void GachaPrizeGenericListViewModel::EndPrize() {
  RemovePrize();
  MessageRouter::RaiseMessage(GachaAnimationEndMessage());
}

// ---- Skipping

void GachaPrizeGenericListViewModel::HandleSkip(const SkipRewardAnimationMessage& message) {
  if (!_prize) return;
  if (!message.SkipAll) {
    StopRoutine(_skipping);
    _skipping = StartRoutine(SkipNextIntro());
  }
  EndPrize();
}
Engine::Routine GachaPrizeGenericListViewModel::SkipNextIntro() {
  static constexpr float SKIP_NEXT_INTRO_TIME = 0.5f;
  SkipIntro = true;
  co_await Engine::Seconds(SKIP_NEXT_INTRO_TIME);
  SkipIntro = false;
}

// ---- Rewards that don't come from the wheel

void GachaPrizeGenericListViewModel::HandleReward(const UIPrizeRewardsDropMessage& message) {
  if (The<GachaFacade>()->CurrentGachaTag().empty() || message.Reward->FromStore) return;
  ShowReward(message.Reward);
}
void GachaPrizeGenericListViewModel::HandleDrops(const UIDropMessage& message) {
  for (const Drop& drop : message.Drops) ShowReward(drop);
}
void GachaPrizeGenericListViewModel::HandleCharacterDrops(const CharacterRewardDropMessage& message) {
  const auto pieces = std::ranges::find_if(message.Drops, [](const Drop& drop) {
    return The<GameItemFacade>()->GetGameItemById<GICharacterPiece>(drop->ItemId) != nullptr;
  });
  if (pieces != message.Drops.end()) ShowReward(*pieces);
}

// Rewards name the player's experience by an id that the catalogue doesn't have.
static std::shared_ptr<GIModel> ItemOf(const std::string& id) {
  const auto catalogue = The<GameItemFacade>();
  if (auto item = catalogue->GetModelById(id)) return item;
  if (id != The<InventoryFacade>()->PlayerExperience.AccountExpId) return nullptr;
  const auto experience = catalogue->GetGameItemsByType(GameItemType::Experience);
  return experience.empty() ? nullptr : experience.front();
}

void GachaPrizeGenericListViewModel::ShowReward(const Drop& reward) {
  const auto item = ItemOf(reward->ItemId);
  if (!item) return;
  ShowTexts(*item, reward->Amount, true);
  if (const View view = ViewFor(item->Type())) return Present(view, reward);
  const UIRewardType type = GachaPrizeItemGenericListViewModel::RewardTypeOf(*item);
  ShowInfo = type == UIRewardType::XP;
  ComboAmountIndex = int32_t(type);
  if (_amountStartFollow) _amountStartFollow->SetType(UIRewardType::StartGatchaDefault);
  Present(_genericPrizeAmount, reward);
  SendIcon(*reward);
}

// ---- Their icons

GachaPrizeGenericListViewModel::IconPool GachaPrizeGenericListViewModel::MakePool(const View& iconTemplate,
                                                                                  int32_t count) {
  if (!iconTemplate) return nullptr;
  const auto make = [this, iconTemplate] {
    Engine::SceneObject& icon = Engine::Copy(iconTemplate, Owner());
    icon.Name = iconTemplate->Name + "_pooled";
    icon.SetActive(false);
    return icon.Find<GachaPrizeItemGenericListViewModel>();
  };
  const auto fetch = [](const Icon& icon) { icon->State = GenericPrizeState::Busy; };
  return std::make_shared<ObjectPool<Icon>>(Engine::Bind(this, make), fetch, [](const Icon&) {}, count);
}

void GachaPrizeGenericListViewModel::SendIcon(const GIItemDropEntity& reward) {
  const IconPool& pool = reward.IsSpecialDrop && _rareIcons ? _rareIcons : _icons;
  if (!pool) return;
  const Icon icon = pool->FetchInstance();
  _flying.emplace_back(icon, pool);
  icon->SetReward(reward.ItemId, reward.Amount);
}

void GachaPrizeGenericListViewModel::HandleLateFrame() {
  std::erase_if(_flying, [](const auto& flight) {
    const auto& [icon, pool] = flight;
    if (icon && icon->State == GenericPrizeState::Busy) return false;
    if (icon) pool->RecycleInstance(icon);
    return true;
  });
}

}  // namespace Quib
