#include "source/Features/Gacha/Prizes/GachaPrizeItemGenericListViewModel.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Rewards/Screen/RewardAnchors.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaPrizeItemGenericListViewModel, ViewModel, GameItem, ComboIndex, CollectHit, CollectAnimationFinished);

UIRewardType GachaPrizeItemGenericListViewModel::RewardTypeOf(const GIModel& item) {
  if (const auto* token = dynamic_cast<const GIToken*>(&item)) {
    return token->Behaviour() == TokenBehaviour::PremiumSpinRefill ? UIRewardType::GoldenTicket : UIRewardType::Ticket;
  }
  if (const auto* currency = dynamic_cast<const GICurrency*>(&item)) {
    return currency->Behaviour() == CurrencyBehaviour::HardCurrency ? UIRewardType::Gem : UIRewardType::Gold;
  }
  const bool isExperience = item.Type() == GameItemType::Experience || item.Type() == GameItemType::AccountExperience;
  return isExperience ? UIRewardType::XP : UIRewardType::Material;
}

void GachaPrizeItemGenericListViewModel::SetReward(const std::string& itemId, int32_t amount) {
  _amount = amount;
  _hasArrived = false;
  const auto item = The<GameItemFacade>()->GetModelById(itemId);
  Owner().SetActive(true);
  GameItem = item;
  if (item) Aim(RewardTypeOf(*item));
}

void GachaPrizeItemGenericListViewModel::Aim(UIRewardType type) {
  if (!_start || !_end) {
    for (auto* anchor : Owner().FindAllBelow<UIRewardFollowReference>(true)) {
      if (anchor->FollowId == "start") _start = anchor;
      if (anchor->FollowId == "end") _end = anchor;
    }
  }
  if (!_start || !_end) return;
  _start->SetType(UIRewardType::StartGatchaDefault);
  _end->SetType(type);
  ComboIndex = int32_t(type);
}

void GachaPrizeItemGenericListViewModel::CollectHit() {
  static constexpr GameItemType counted[] = {GameItemType::Currency, GameItemType::AccountExperience,
                                             GameItemType::Experience, GameItemType::Token, GameItemType::Material};
  const auto& item = GameItem.Value();
  if (std::exchange(_hasArrived, true) || !item || !_end ||
      std::ranges::find(counted, item->Type()) == std::end(counted))
    return;
  HUDInfoConfirmationMessage message;
  message.PreviewType = _end->Type();
  message.Amount = _amount;
  Morvent::MessageRouter::RaiseMessage(message);
}

void GachaPrizeItemGenericListViewModel::CollectAnimationFinished() {
  State = GenericPrizeState::Free;
  Owner().SetActive(false);
}

// If the icon is hidden on its way, its amount must still be added to the counter.
void GachaPrizeItemGenericListViewModel::HandleDisable() {
  if (State == GenericPrizeState::Busy) CollectHit();
  ViewModel::HandleDisable();
}

}  // namespace Quib
