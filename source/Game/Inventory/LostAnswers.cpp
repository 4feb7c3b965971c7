#include "source/Game/Inventory/LostAnswers.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Errors/LostAnswerError.h"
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
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Morvent::EventProxy;

static const ClientServices::Entry<LostAnswers> _entry(6);  // sees the server's data before other services change it

LostAnswers::LostAnswers(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {
  Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(Engine::Bind<&LostAnswers::HandleQueue>(this));
  parent.ChangesLost.Add(Engine::Bind<&LostAnswers::BeginAnew>(this));
  _inventoryService->OnItemsTold.Add(Engine::Bind<&LostAnswers::TakeItems>(this));
}

// ---- The player's items

// False for energies, because they refill by themselves.
static bool IsGiven(EPlayerItemType type) {
  using enum EPlayerItemType;
  return type == Character || type == CharacterPiece || type == Currency || type == Material || type == Potion ||
         type == Token;
}

void LostAnswers::TakeItems(const InventoryService::Items& told) {
  for (const auto& item : told) {
    if (IsGiven(item->Type)) _told[item->ItemId] = item->Quantity;
  }
}

// Remembers the current amounts. The server no longer lists items that are used up, so these are removed first.
void LostAnswers::BeginAnew() {
  std::erase_if(_told, [this](const auto& told) { return !_inventoryService->GetItemByItemId(told.first); });
  _before = _told;
  _cratesBefore = CountCrates();
}
// Ignores the crates of other players, which disappear by themselves when their time is over.
size_t LostAnswers::CountCrates() const {
  const auto crates = _inventoryService->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  return size_t(std::ranges::count(crates, AccountSystem::Instance().Owner(), &PlayerItemCrate::OwnerId));
}

// Whether the change may be a refill that came during the wait for the response: some tokens are energies, which
// refill.
bool LostAnswers::IsRefill(const std::string& itemId, int32_t change) const {
  static constexpr int64_t day = 86'400'000;  // milliseconds
  const auto refills = [&](const auto& model) {
    const auto& reward = dynamic_cast<const GIPeriodicReward&>(*model);
    return reward.RewardItemId() == itemId && reward.RewardPeriod() < day && change <= reward.RewardAmount();
  };
  return change > 0 &&
         std::ranges::any_of(_parent.Get<GameItemService>()->GetGameItemsByType(GameItemType::PeriodicReward), refills);
}

LostAnswers::Amounts LostAnswers::Changes() const {
  Amounts changes;
  for (const auto& [itemId, amount] : _told) {
    const auto before = _before.find(itemId);
    const int32_t change =
        (_inventoryService->GetItemByItemId(itemId) ? amount : 0) - (before == _before.end() ? 0 : before->second);
    if (change != 0 && !IsRefill(itemId, change)) changes[itemId] = change;
  }
  return changes;
}

GIItemDropEntity::List LostAnswers::Brought(const Client::ErrorResponse& error) const {
  GIItemDropEntity::List drops;
  if (!error.MayBeDone()) return drops;
  for (const auto& [itemId, change] : Changes()) {
    if (change > 0) drops.push_back(std::make_shared<GIItemDropEntity>(itemId, change));
  }
  return drops;
}

// ---- Lost responses

// The server may still be processing the call, so the items are reloaded once more later. The player doesn't notice.
void LostAnswers::HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
  static constexpr float aWhile = 60;  // seconds
  if (action != Action::RequestDequeuedError || !request->Rules.IsSentOnce() || !request->ErrorResponse->MayBeDone())
    return;
  if (request->Rules.ChangesNothing) return;
  BeginAnew();
  EventProxy::StopCoroutine(_nextReading);
  _nextReading =
      EventProxy::InvokeLater(Engine::Seconds(aWhile), Engine::Bind(this, [this] { _parent.ChangesLost.Raise(); }));
}

void LostAnswers::Tell(const LostAnswerError& error) {
  const auto look = [this, service = error.Service, code = error.ErrorCode] {
    // A wheel may give things that aren't counted here, and a payment to go on after a bang gives nothing yet. So in
    // games of luck a payment alone doesn't show the player what he got.
    const bool isGameOfLuck = service == EServiceErrorGroup::Gacha || service == EServiceErrorGroup::GiftGrab;
    const auto tells = [isGameOfLuck](const auto& change) { return !isGameOfLuck || change.second > 0; };
    if (std::ranges::any_of(Changes(), tells) || CountCrates() != _cratesBefore) return;
    // Once the player is told that the connection is lost, the game restarts anyway.
    if (UIManagerUtils::IsAtUIState(UIStateConstants::ERROR)) return;
    BaseServiceErrorHandler::SendErrorMessage({.Behaviour = EErrorBehaviour::Message,
                                               .Service = service,
                                               .Code = code,
                                               .Message = "lost_answer_message",
                                               .Title = "network_error_title"});
  };
  _inventoryService->UpdatePlayerModels(Engine::Bind(this, look));
}

struct LostAnswerErrorHandler : ErrorHandlerOf<LostAnswerError> {
  void Handle(const LostAnswerError& error) override {
    AnalyticsManager::Instance().TrackClientCrash(EClientCrashErrorType::ServiceError, &error);
    if (const Engine::Ref<LostAnswers> answers = Collaborator()) answers->Tell(error);
  }
};
static const ServiceErrorNotifier::Entry<LostAnswerErrorHandler> _handler(0);  // for all features

}  // namespace Quib
