/*
 * Adds a description, a badge, an event timer and a tap to the common card. SetData has to come
 * before OnShow, because both the base class and this one fill the card from _data. The timer is
 * set on show and again after an inventory message, and cleared on hide.
 */
#include "source/Features/Campaign/Chapters/CampaignCardViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

namespace Quib {

DESCRIBE(CampaignCardViewModel, BaseCampaignCardViewModel, Description, HasTimer, Timer, NotificationBadge, OnClick);

void CampaignCardViewModel::HandleCreation() {
  BaseCampaignCardViewModel::HandleCreation();
  ListenWhileShown<&CampaignCardViewModel::HandleInventory>(this);
}
void CampaignCardViewModel::HandleInventory(const InventoryItemsMessage&) {
  // ShowTimer uses the data and its item without a check, so both are tested here, as in OnShow.
  if (_data && _data->GameItem()) ShowTimer();  // the event may have been extended
}

void CampaignCardViewModel::SetData(const Engine::Any& data) { _data = data.TryShare<CampaignInfo>(); }
void CampaignCardViewModel::OnClick() {
  // A tap on an empty card does nothing.
  if (_data) The<CampaignBattleModeFacade>()->SelectCampaign(_data);
}

void CampaignCardViewModel::OnShow() {
  BaseCampaignCardViewModel::OnShow();
  const auto item = _data ? _data->GameItem() : nullptr;
  if (!item) return;
  // A locked card tells why it is closed, which may be a finished text, while an open one gets a
  // key.
  Description =
      IsLocked() ? CampaignTexts::LockDescription(*item, _data->Status) : CampaignTexts::DescriptionKey(*item);
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<CampaignNotificationBadgeNode>(_data->CampaignId()));
  ShowTimer();
}

void CampaignCardViewModel::ShowTimer() {
  // Cleared first, so that a campaign whose event is gone doesn't keep the old countdown.
  _clock.Clear();
  const bool isEvent = _data->GameItem()->CampaignType() == ECampaignType::Event;
  // Only campaigns of the event type are looked up; for others the event stays null and HasTimer
  // turns false.
  const auto event = isEvent ? The<LiveOpsEventFacade>()->GetPlayerEventByCampaignId(_data->CampaignId()) : nullptr;
  HasTimer = event != nullptr;
  if (event) _clock.Set(event->GetDateToChangeState());
}

void CampaignCardViewModel::OnHide() {
  _clock.Clear();
  BaseCampaignCardViewModel::OnHide();
}

}  // namespace Quib
