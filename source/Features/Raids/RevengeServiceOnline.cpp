#include "source/Features/Raids/RevengeServiceOnline.h"

#include <set>

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/battle.h"
#include "protocol/player_gadgets.h"
#include "protocol/stolen_crates.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Raids/CrateContestProxy.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ActionScheduler.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<IRevengeService, RevengeServiceOnline> _entry(26);

static constexpr double _pollSeconds = 60, _requestInterval = 30;

RevengeServiceOnline::RevengeServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                                           Engine::Ref<MatchmakingServiceOnline> matchmakingService)
    : IRevengeService(parent),
      _inventoryService(std::move(inventoryService)),
      _matchmakingService(std::move(matchmakingService)) {}

// ---- What has happened since the player last played

void RevengeServiceOnline::Initialize() {
  TGetStolenCrateHistoryRequest request;
  request.PlayerId = AccountSystem::Instance().Owner();
  auto handleResponse = [this](const TGetStolenCrateHistoryResponse& response) {
    Morvent::EventProxy::StartCoroutine(ApplyHistory(response));
  };
  Call<GetStolenCrateHistory>(request, {.Group = EServiceErrorGroup::Revenge, .ShouldReportFirst = true},
                              Engine::Bind(this, handleResponse),
                              Engine::Bind(this, [this] { Status = EStatus::Ready; }));
}

Engine::Routine RevengeServiceOnline::ApplyHistory(TGetStolenCrateHistoryResponse response) {
  co_await Engine::Until([this] { return _inventoryService->Status == EStatus::Ready; });
  for (const auto& [bankId, theft] : response.StolenCrates) {
    if (auto bank = _inventoryService->GetItemByPlayerItemId<PlayerItemBank>(bankId)) bank->HadCrateStolen = true;
  }
  Status = EStatus::Ready;
}

void RevengeServiceOnline::AfterInitialize() {
  AnalyticsManager::Instance().AddRevengeServiceInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
  UpdateCrateState(_inventoryService->GetItemsByType(EPlayerItemType::Crate));
  The<ActionScheduler>()->ScheduleAction("revenge_service", "revenge_service", _pollSeconds,
                                         Engine::Bind(this,
                                                      [this] {
                                                        if (!_requesting.IsPending()) GetRevengeList();
                                                      }),
                                         true, true);
}

// ---- While the game runs

void RevengeServiceOnline::GetRevengeList() {
  if (Engine::Time::Real() - _lastRequest <= _requestInterval) return;
  if (_matchmakingService->IsInRaid()) {  // the crate of the raid must not change meanwhile
    _lastRequest = Engine::Time::Real();
  } else {
    RequestCratesList();
  }
}

void RevengeServiceOnline::RequestCratesList() {
  if (The<QuibStateManager>()->IsInVadovState()) return;
  _lastRequest = Engine::Time::Real();
  const auto mark = _requesting.Begin();
  _inventoryService->UpdateCrates(Engine::Bind(this, [this, mark](const Items& items) { UpdateCrateState(items); }),
                                  [mark] {});
}

bool RevengeServiceOnline::CrateStateHolder::IsDifferentFrom(const PlayerItemCrate& crate) const {
  return CrateState != crate.State || ContestState != crate.ContestState || OwnerId != crate.OwnerId;
}
void RevengeServiceOnline::CrateStateHolder::Update(const PlayerItemCrate& crate) {
  if (LocalBankId.empty()) LocalBankId = crate.OwnSide().PlayerBankId;
  OwnerId = crate.OwnerId;
  CrateState = crate.State;
  ContestState = crate.ContestState;
}

void RevengeServiceOnline::UpdateCrateState(const Items& items) {
  std::set<std::string> listed;
  std::vector<std::string> guards;
  bool canTakeRevenge = false;
  for (const auto& item : items) {
    const auto crate = std::dynamic_pointer_cast<PlayerItemCrate>(item);
    if (!crate) continue;
    listed.insert(crate->PlayerItemId);
    if (crate->State == ECrateState::Assigned && crate->GetTimeToOpen() >= 1) {
      const std::vector<std::string>& defenders = crate->OwnSide().Defenders;
      guards.insert(guards.end(), defenders.begin(), defenders.end());
    }
    const auto [entry, isNew] = _crateState.try_emplace(crate->PlayerItemId);
    CrateStateHolder& holder = entry->second;
    if (!isNew && !holder.IsDifferentFrom(*crate)) continue;
    holder.Update(*crate);
    if (isNew) continue;
    CrateContestProxy::RaiseCrateChanged(crate, holder.LocalBankId);
    canTakeRevenge |= crate->ContestState == ECrateContestState::RevengeAvailable;
  }
  if (canTakeRevenge) _inventoryService->UpdateTrophies({});  // with the crate the player has lost trophies
  for (auto& [id, holder] : _crateState) {
    if (!listed.contains(id) && holder.ContestState != ECrateContestState::Unknown) Invalidate(id, holder);
  }
  if (const Engine::Ref<GadgetService> gadgets = ServiceLookup()) {
    gadgets->UnblockAllToons(TEBlockedReason::BRAWL);  // another device may have opened a crate
    gadgets->BlockToons(guards, TEBlockedReason::BRAWL);
  }
}

void RevengeServiceOnline::Invalidate(const std::string& crateId, CrateStateHolder& holder) {
  holder.CrateState = ECrateState::Unknown;
  holder.ContestState = ECrateContestState::Unknown;
  const auto crate = _inventoryService->GetItemByPlayerItemId<PlayerItemCrate>(crateId);
  if (!crate) return;
  crate->State = ECrateState::Unknown;
  crate->ContestState = ECrateContestState::Unknown;
  CrateContestProxy::HandleCrateLost(crate);
}

// ---- The opponent

static BankStolenCrateEntryResult ResultOf(const TStolenCrateHistory& theft, BankSlotStatus status) {
  const bool isContested = status == BankSlotStatus::Contested;  // then the opponent is the one who defends the crate
  BankStolenCrateEntryResult result;
  result.Name = isContested ? theft.DefenderName : theft.Name;
  result.TitleId = isContested ? theft.DefenderTitle : theft.ThiefTitle;
  result.Level = isContested ? theft.DefenderLevel : theft.Level;
  result.Trophies = isContested ? theft.DefenderTrophies : theft.Trophies;
  result.ThiefId = theft.ThiefId;
  result.Region = theft.BankRegion;
  result.ThiefDefenders = ClientBattleUtils::FromBattleCharacters(*The<GameItemFacade>(), theft.DefenderCharacters);
  return result;
}

void RevengeServiceOnline::GetBankStolenCrateEntry(BankSlotStatus bankSlotStatus, const std::string& playerId,
                                                   const std::string& bankId, ResultCallback callback,
                                                   FailureListener failed) {
  TGetBankStolenCrateHistoryRequest request;
  request.PlayerId = playerId;
  request.BankId = bankId;
  auto handleResponse = [this, bankSlotStatus, bankId,
                         callback = std::move(callback)](const TGetBankStolenCrateHistoryResponse& response) {
    const TStolenCrateHistory& theft = *response.ThiefInfo;
    const auto bank = _inventoryService->GetItemByPlayerItemId<PlayerItemBank>(bankId);
    if (bank && !theft.DefenderCharacters.IsSet()) bank->HadCrateStolen = false;
    callback(ResultOf(theft, bankSlotStatus));
  };
  Call<Client::GetBankStolenCrateEntry>(request, {.Group = EServiceErrorGroup::Crate, .ShouldReportFirst = true},
                                        Engine::Bind(this, std::move(handleResponse)), std::move(failed));
}

}  // namespace Quib
