#include "source/Game/Inventory/LostResponses.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Errors/LostResponseError.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;

static const ClientServices::Entry<LostResponses> _entry(6);  // sees the server's data before other services change it

LostResponses::LostResponses(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {
  Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(Engine::Bind<&LostResponses::HandleQueue>(this));
  parent.ChangesLost.Add(Engine::Bind<&LostResponses::RememberAmounts>(this));
  _inventoryService->OnItemsReported.Add(Engine::Bind<&LostResponses::ApplyItems>(this));
}

// ---- The player's items

// False for energies, because they refill by themselves.
static bool IsGiven(EPlayerItemType type) {
  using enum EPlayerItemType;
  return type == Character || type == CharacterPiece || type == Currency || type == Material || type == Potion ||
         type == Token;
}

void LostResponses::ApplyItems(const InventoryService::Items& reported) {
  for (const auto& item : reported) {
    if (IsGiven(item->Type)) _reported[item->ItemId] = item->Quantity;
  }
}

// Remembers the current amounts. The server no longer lists items that are used up, so these are removed first.
void LostResponses::RememberAmounts() {
  std::erase_if(_reported,
                [this](const auto& reported) { return !_inventoryService->GetItemByItemId(reported.first); });
  _before = _reported;
  _cratesBefore = CountCrates();
}
// Ignores the crates of other players, which disappear by themselves when their time is over.
size_t LostResponses::CountCrates() const {
  const auto crates = _inventoryService->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  return size_t(std::ranges::count(crates, AccountSystem::Instance().Owner(), &PlayerItemCrate::OwnerId));
}

// Whether the change may be a refill that came during the wait for the response: some tokens are energies, which
// refill.
bool LostResponses::IsRefill(const std::string& itemId, int32_t change) const {
  static constexpr int64_t day = 86'400'000;  // milliseconds
  const auto refills = [&](const auto& model) {
    const auto& reward = dynamic_cast<const GIPeriodicReward&>(*model);
    return reward.RewardItemId() == itemId && reward.RewardPeriod() < day && change <= reward.RewardAmount();
  };
  return change > 0 &&
         std::ranges::any_of(_parent.Get<GameItemService>()->GetGameItemsByType(GameItemType::PeriodicReward), refills);
}

LostResponses::Amounts LostResponses::Changes() const {
  Amounts changes;
  for (const auto& [itemId, amount] : _reported) {
    const auto before = _before.find(itemId);
    const int32_t change =
        (_inventoryService->GetItemByItemId(itemId) ? amount : 0) - (before == _before.end() ? 0 : before->second);
    if (change != 0 && !IsRefill(itemId, change)) changes[itemId] = change;
  }
  return changes;
}

GIItemDropEntity::List LostResponses::GainsSince(const Client::ErrorResponse& error) const {
  GIItemDropEntity::List drops;
  if (!error.MayHaveBeenExecuted()) return drops;
  for (const auto& [itemId, change] : Changes()) {
    if (change > 0) drops.push_back(std::make_shared<GIItemDropEntity>(itemId, change));
  }
  return drops;
}

// ---- Lost responses

// The server may still be processing the call, so the items are reloaded once more later. The player doesn't notice.
void LostResponses::HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
  static constexpr float aWhile = 60;  // seconds
  if (action != Action::RequestDequeuedError || !request->ErrorResponse->MayHaveBeenExecuted()) return;
  const auto step = request->Rules.AfterLostResponse;
  if (step != CallRules::FailThenReload && step != CallRules::ReloadThenFail) return;
  RememberAmounts();
  EventProxy::StopCoroutine(_nextReload);
  _nextReload =
      EventProxy::InvokeLater(Engine::Seconds(aWhile), Engine::Bind(this, [this] { _parent.ChangesLost.Raise(); }));
}

void LostResponses::ReloadAndReport(const LostResponseError& error) {
  const auto askToCheckIfUnclear = [this, service = error.Service, code = error.ErrorCode] {
    // A wheel may give things that aren't counted here, and a payment to continue a gift grab gives nothing yet. So in
    // games of luck a payment alone doesn't show the player what they got.
    const bool isGameOfLuck = service == EServiceErrorGroup::Gacha || service == EServiceErrorGroup::GiftGrab;
    const auto showsResult = [isGameOfLuck](const auto& change) { return !isGameOfLuck || change.second > 0; };
    if (std::ranges::any_of(Changes(), showsResult) || CountCrates() != _cratesBefore) return;
    // Another message must not replace the error that the player sees now.
    if (UIManagerUtils::IsAtUIState(UIStateConstants::ERROR)) return;
    BaseServiceErrorHandler::SendErrorMessage({.Behaviour = EErrorBehaviour::Message,
                                               .Service = service,
                                               .Code = code,
                                               .Message = "lost_answer_message",
                                               .Title = "network_error_title"});
  };
  _inventoryService->UpdatePlayerModels(Engine::Bind(this, askToCheckIfUnclear));
}

struct LostResponseErrorHandler : ErrorHandlerOf<LostResponseError> {
  void Handle(const LostResponseError& error) override {
    AnalyticsManager::Instance().TrackClientCrash(EClientCrashErrorType::ServiceError, &error);
    if (const Engine::Ref<LostResponses> lostResponses = ServiceLookup()) lostResponses->ReloadAndReport(error);
  }
};
static const ServiceErrorNotifier::Entry<LostResponseErrorHandler> _handler(0);  // before the features' own handlers

}  // namespace Quib
