#include "source/Features/LiveOps/PeriodicRewardOnline.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/scheduled_rewards.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

static const ClientServices::Entry<IPeriodicReward, PeriodicRewardOnline> _entry(27);

PeriodicRewardOnline::PeriodicRewardOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                                           Engine::Ref<InventoryService> inventoryService)
    : IPeriodicReward(parent),
      _gameItemService(std::move(gameItemService)),
      _inventoryService(std::move(inventoryService)) {}

void PeriodicRewardOnline::Initialize() { Status = EStatus::Ready; }

void PeriodicRewardOnline::AfterInitialize() {
  for (const auto& model : _gameItemService->GetGameItemsByType(GameItemType::PeriodicReward)) {
    const auto reward = std::dynamic_pointer_cast<GIPeriodicReward>(model);
    const auto scheduled = GetScheduled(model->Id());
    if (!scheduled) {
      ExecutePeriodicReward(reward);
    } else if (reward->RewardPeriod() > 0) {
      Schedule(reward, scheduled->LastUpdate);
    } else {
      CheckAndClaim(reward);  // without a period it is claimed at each start of the game
    }
  }
  _inventoryService->InventoryListeners.Add(Engine::Bind<&PeriodicRewardOnline::HandleInventory>(this));
}

std::shared_ptr<PlayerScheduledPeriodicReward> PeriodicRewardOnline::GetScheduled(const std::string& rewardId) const {
  return std::dynamic_pointer_cast<PlayerScheduledPeriodicReward>(_inventoryService->GetItemByItemId(rewardId));
}

void PeriodicRewardOnline::Schedule(const Reward& reward, int64_t lastUpdate) {
  _minutesToNextTry.erase(reward->Id());
  if (reward->RewardPeriod() > 0) ClaimAt(reward, lastUpdate + reward->RewardPeriod());
}

// The first part of the tutorial isn't interrupted: rewards that are due meanwhile come right after it.
void PeriodicRewardOnline::ClaimAt(const Reward& reward, int64_t due) {
  auto claim = [this, reward] {
    if (TutorialStatus::IsOnRailsCompleted()) return CheckAndClaim(reward);
    ClaimAt(reward, _parent.Get<GlobalTimeService>()->ServerTime() + 1000);
  };
  auto& alarm = _alarms[reward->Id()];
  if (!alarm) alarm = Engine::MakeOwned<ServerAlarm>(Engine::Bind(this, claim));
  alarm->Set(due);
}

// ---- Claims

void PeriodicRewardOnline::CheckAndClaim(const Reward& reward) {
  if (!ClaimPeriodicReward(reward)) _observedItems.insert(reward);
}

bool PeriodicRewardOnline::ClaimPeriodicReward(const Reward& reward) {
  if (!reward || reward->RewardItemId().empty()) return false;
  const auto owned = _inventoryService->GetItemByItemId(reward->RewardItemId());
  if ((owned ? owned->Quantity : 0) >= reward->RewardCap()) return false;
  ExecutePeriodicReward(reward);
  return true;
}

void PeriodicRewardOnline::ExecutePeriodicReward(const Reward& reward) {
  Client::TExecuteScheduledPeriodicRewardRequest request;
  request.PeriodicRewardTypeId = reward->Id();
  Call<Client::ExecuteScheduledPeriodicReward>(request, {.AfterLostResponse = CallRules::FailThenReload},
                                               Engine::Bind<&PeriodicRewardOnline::ApplyReward>(this),
                                               Engine::Bind(this, [this, reward] { HandleFailure(reward); }));
}

// If the reward's date has moved on, the server has given it despite the failure. Otherwise the claim is retried after
// a pause, which grows each time: the refresh after a refused claim changes the inventory, which would otherwise lead
// to the next claim at once, without end.
void PeriodicRewardOnline::HandleFailure(const Reward& reward) {
  const auto before = GetScheduled(reward->Id());
  const int64_t lastUpdate = before ? before->LastUpdate : 0;
  const auto retryUnlessGiven = [this, reward, lastUpdate] {
    static constexpr int64_t minute = 60'000;
    const int64_t now = _parent.Get<GlobalTimeService>()->ServerTime();
    const auto scheduled = GetScheduled(reward->Id());
    const bool hasMovedOn =
        scheduled && (scheduled->LastUpdate > lastUpdate || scheduled->LastUpdate + reward->RewardPeriod() > now);
    if (hasMovedOn) return Schedule(reward, scheduled->LastUpdate);
    FibonacciBackoff& minutes = _minutesToNextTry[reward->Id()];
    minutes.SetMaximumWaitingTime(5);
    ClaimAt(reward, now + minute * int64_t(minutes.CurrentWaitingTime()));
    minutes.IncrementWaitingTime();
  };
  _inventoryService->RefreshItemByUniqueId({reward->RewardItemId(), reward->Id()},
                                           Engine::Bind(this, [retryUnlessGiven](const auto&) { retryUnlessGiven(); }));
}

void PeriodicRewardOnline::ApplyReward(const Client::TScheduledPeriodicReward& record) {
  const auto scheduled = GetScheduled(record.ItemId);
  const auto reward = scheduled ? scheduled->GetGameItem<GIPeriodicReward>() : nullptr;
  if (!reward) return;
  scheduled->Quantity = record.Quantity;
  scheduled->LastUpdate = record.LastUpdate;
  reward->Copy(record.CustomPeriodicReward);
  Schedule(reward, scheduled->LastUpdate);
  Morvent::MessageRouter::RaiseMessage(
      PeriodicRewardMessage{reward->RewardItemId(), scheduled->Quantity >= reward->RewardCap()});
}

// The list is emptied first: the response to a claim changes the inventory, and so calls this again.
void PeriodicRewardOnline::HandleInventory(const InventoryItemsMessage&) {
  for (const Reward& reward : std::exchange(_observedItems, {})) CheckAndClaim(reward);
}

}  // namespace Quib
