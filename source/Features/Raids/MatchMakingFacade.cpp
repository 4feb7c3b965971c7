#include "source/Features/Raids/MatchMakingFacade.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Crates/CrateAssignmentQueueCommand.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Features/Raids/CrateContestProxy.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Raids/RaidMessages.h"
#include "source/Features/Teams/CharacterRestrictionRosterValidator.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using enum Client::TECustomErrorType;

static const InitializeInventoryFacade::Entry<MatchMakingFacade> _entry(40);

MatchMakingFacade::MatchMakingFacade(Engine::Ref<MatchmakingServiceOnline> matchmakingService,
                                     Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                     Engine::Ref<InventoryService> inventoryService,
                                     Engine::Ref<IRevengeService> revengeService,
                                     Engine::Ref<QueueService> queueService, Engine::Ref<BattleFacade> battleFacade,
                                     Engine::Ref<EndMatchSystem> endMatchSystem,
                                     Engine::Ref<TeamSelectionFacade> teamSelectionFacade)
    : _matchmakingService(std::move(matchmakingService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryService(std::move(inventoryService)),
      _revengeService(std::move(revengeService)),
      _queueService(std::move(queueService)),
      _battleFacade(std::move(battleFacade)),
      _endMatchSystem(std::move(endMatchSystem)),
      _teamSelectionFacade(std::move(teamSelectionFacade)) {}

// ---- The opponents whom the player may raid

void MatchMakingFacade::SearchMatch() {
  if (_status == EMatchmakingStatus::Search) return;
  if (_cachedSearchResult && _cachedSearchResult->Expiration > _globalTimeFacade->ServerTime()) {
    return OnUpdateMatches(_cachedSearchResult);
  }
  _status = EMatchmakingStatus::Search;
  _matchmakingService->SearchMatch(Engine::Bind<&MatchMakingFacade::OnUpdateMatches>(this));
}

void MatchMakingFacade::RefreshMatches() {
  if (_status == EMatchmakingStatus::Search) return;
  _status = EMatchmakingStatus::Search;
  _matchmakingService->RefreshMatches(Engine::Bind<&MatchMakingFacade::OnUpdateMatches>(this));
}

void MatchMakingFacade::ResetSearchState() { OnUpdateMatches(nullptr); }

void MatchMakingFacade::OnUpdateMatches(const Result& result) {
  _status = EMatchmakingStatus::Idle;
  const bool hasFound = result && !result->EntryList.empty();
  _cachedSearchResult = hasFound ? result : nullptr;
  if (hasFound) {
    for (const Target& target : result->EntryList) {
      const auto rules = target->Crate ? StageRestrictions::Of(target->Crate->AttackerRestrictions()) : nullptr;
      target->HasMinimunRequirements = !rules || CheckPlayerHasCrateRequirements(rules->SlotRules);
    }
  }
  MatchmakingTargetUpdate.Raise(result);
}

bool MatchMakingFacade::CheckPlayerHasCrateRequirements(const std::vector<GISlotRule>& slotRules,
                                                        const Ids& excludeCharacters) const {
  if (slotRules.empty()) return true;
  const auto state = CharacterRestrictionRosterValidator::ValidateRoster(
      slotRules, {}, _teamSelectionFacade->GetMaxCharactersPerTeam());
  return CharacterRestrictionsRules::CheckPlayerHasAllMandatoryRules(state, excludeCharacters) &&
         CharacterRestrictionsRules::CheckPlayerAnyRules(state, excludeCharacters);
}

void MatchMakingFacade::GetBankStolenCrateEntry(
    BankSlotStatus bankSlotStatus, const std::string& playerId, const std::string& bankId,
    Engine::Callback<void(const BankStolenCrateEntryResult& result)> callback, Engine::Callback<void()> failed) const {
  _revengeService->GetBankStolenCrateEntry(bankSlotStatus, playerId, bankId, std::move(callback), std::move(failed));
}

// ---- The battle begins with the server's response

static void TrackBattle(VadovAnalyticsEvent event, bool isVictory, bool isTutorial) {
  AnalyticsManager::Instance().TrackPvpEvent(event, false, isVictory, isTutorial);
}

void MatchMakingFacade::StartRaidAttack(const Team& team) {
  TrackBattle(VadovAnalyticsEvent::VadovStart, false, TutorialStatus::HasStep());
  auto start = [this](const auto& parameters) { StartBattle(parameters, EMatchmakingStatus::Raid); };
  _matchmakingService->StartPlayerRaid(*SelectedRaidTarget, team.GetCharacterIds(false, true),
                                       Engine::Bind(this, start),
                                       Engine::Bind<&MatchMakingFacade::HandleStartError>(this));
}

void MatchMakingFacade::StartRevenge(const Team& team) {
  TrackBattle(VadovAnalyticsEvent::VadovStart, false, TutorialStatus::HasStep());
  auto start = [this](const auto& parameters) {
    IsReturningFromRevenge = true;
    StartBattle(parameters, EMatchmakingStatus::Revenge);
  };
  _matchmakingService->StartRevenge(*SelectedRaidTarget, team.GetCharacterIds(false, true), Engine::Bind(this, start),
                                    Engine::Bind<&MatchMakingFacade::HandleStartError>(this));
}

void MatchMakingFacade::ResetRevengeState() {
  IsReturningFromRevenge = false;
  _status = EMatchmakingStatus::Idle;
}

void MatchMakingFacade::StartBattle(const Client::TBattleParameters& parameters, EMatchmakingStatus status) {
  _cachedSearchResult = nullptr;  // after each battle the server draws new opponents
  _status = status;
  SelectedRaidTarget->OnBattleFinished = Engine::Bind<&MatchMakingFacade::RaidEnd>(this);
  _battleFacade->StartBattle(parameters, SelectedRaidTarget);
  MessageRouter::RaiseMessage(TownRaidStatusMessage());
}

static std::optional<Client::TECustomErrorType> RefusalOf(const Client::ErrorResponse& error) {
  const auto kind = ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::MatchMaking, &error, nullptr);
  const auto* refusal = dynamic_cast<const ServerError*>(kind.get());
  return refusal ? std::optional(refusal->ServerErrorType) : std::nullopt;
}
static void ReportError(const Client::ErrorResponse& error, EErrorSeverity severity, EErrorBehaviour behaviour) {
  MessageRouter::RaiseMessage(ErrorNotificationMessage{
      .Severity = severity, .Behaviour = behaviour, .Service = EServiceErrorGroup::MatchMaking, .Code = error.Code});
}

void MatchMakingFacade::HandleStartError(const Client::ErrorResponse& error) {
  _battleFacade->AbandonBattle();
  const auto refusal = RefusalOf(error);
  if (refusal) RemoveTarget();
  if (refusal == ERROR_RAID_CRATE_ALREADY_OPENED || refusal == ERROR_ASSIGN_CRATE_NOT_FOUND) {
    const auto crate = _inventoryService->GetItemByPlayerItemId<PlayerItemCrate>(SelectedRaidTarget->SharedCrateId);
    if (crate && refusal == ERROR_RAID_CRATE_ALREADY_OPENED) {
      crate->State = ECrateState::Unknown;
      CrateContestProxy::HandleCrateLost(crate);
    }
    _inventoryService->CleanUp();
    _revengeService->RequestCratesList();
    ReportError(error, EErrorSeverity::Warning, EErrorBehaviour::BattleCrateNotAvailable);
  } else if (refusal == ERROR_RAID_FAIL_TO_FIND_BANK_WITH_CRATE) {
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME);
    ReportError(error, EErrorSeverity::Warning, EErrorBehaviour::CrateAlreadyOpened);
  } else {
    _matchmakingService->ReportFailure(error);
  }
}

// An opponent whom the server has refused can't be chosen again.
void MatchMakingFacade::RemoveTarget() {
  if (!_cachedSearchResult) return;
  std::erase(_cachedSearchResult->EntryList, SelectedRaidTarget);
  _cachedSearchResult->Expiration = 0;
  SearchMatch();
}

// ---- The end of the battle

void MatchMakingFacade::RaidEnd(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                                bool isSurrender, RewardsListener finished) {
  AnalyticsManager::Instance().TrackMatchmakingBattleEnd(hasWon);
  TrackBattle(VadovAnalyticsEvent::VadovEnd, hasWon, false);
  auto handleResult = [this, finished](const EndRaidResult& result) { OnEndRaidSuccess(result, finished); };
  _matchmakingService->EndPlayerRaid(
      SelectedRaidTarget->SharedCrateId, _battleFacade->EndOf(battle, stars, isSurrender), hasWon,
      Engine::Bind(this, std::move(handleResult)), Engine::Bind<&MatchMakingFacade::RaidEndError>(this));
}

void MatchMakingFacade::OnEndRaidSuccess(const EndRaidResult& result, const RewardsListener& finished) {
  _status = EMatchmakingStatus::Idle;
  TutorialStatus::CountRaid();
  if (result.Crate) _queueService->Enqueue(std::make_shared<CrateAssignmentQueueCommand>(result.Crate));
  _endMatchSystem->Trophies = result.Trophies;
  _endMatchSystem->AtRewardLimit = result.AtRewardLimit;
  _endMatchSystem->NextRewardReset = result.NextRewardReset;
  MessageRouter::RaiseMessage(TownRaidStatusMessage());
  finished(result.ItemDrops);
}

void MatchMakingFacade::RaidEndError(const Client::ErrorResponse& error) {
  _status = EMatchmakingStatus::Idle;
  if (RefusalOf(error) == ERROR_MATCHMAKING_INTERNAL) {
    ReportError(error, EErrorSeverity::Error, EErrorBehaviour::Message);
  } else {
    _matchmakingService->ReportFailure(error);
  }
  MessageRouter::RaiseMessage(TownRaidStatusMessage());
  _endMatchSystem->AbandonRequest();
}

}  // namespace Quib
