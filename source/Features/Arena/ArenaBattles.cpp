// The battles of tournaments, and their rewards.

#include "protocol/arena_leaderboards.h"
#include "protocol/battle_finish.h"
#include "protocol/endpoints/competition.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Arena/ArenaTournamentThriftParser.h"
#include "source/Features/Rewards/RewardInfoServiceOnline.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/IBattleLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;
using Parser = ArenaTournamentThriftParser;

static constexpr CallRules _rules{.Group = EServiceErrorGroup::ArenaTournaments};

// ---- A battle

void ArenaTournamentService::RequestStartBattle(Ids attackers, const std::string& tournamentId,
                                                const std::string& opponentId, Started started, Done refused) {
  SetBattleInProgress(tournamentId);
  _isAwaitingBattle = true;
  TStartArenaBattleRequest request;
  request.Attackers = std::move(attackers);
  request.EventId = tournamentId;
  request.TargetId = opponentId;
  auto handleFailure = [this, refused = std::move(refused)] {
    SetBattleInProgress("");
    refused();
  };
  Call<StartArenaBattleV2>(request, _rules, std::move(started), Engine::Bind(this, std::move(handleFailure)));
}

void ArenaTournamentService::RequestFinishBattle(const std::string& tournamentId, EndedBattle battle, Done callback) {
  Battle::BattleUtils::ToScoringRuleMap(*battle.Instance->VadovModel->ScoringModule, battle.LeftScoring,
                                        battle.RightScoring);
  auto end = [this, tournamentId, callback] {
    SetBattleInProgress("");
    callback();
    RequestLeaderboards({tournamentId});
  };
  auto handleResponse = [this, end, tournamentId, instance = battle.Instance](const TBattleResume& response) {
    const TFinishArenaBattleResponse& result = *response.BattleData->FinishArenaBattleResponse;
    const auto log = The<IBattleLog>();
    if (log && result.IsInvalidBattle) log->LogBattle(instance, true, log->CurrentEndingBattleID);
    ApplyEndedBattle(tournamentId, result);
    end();
  };
  EndBattleRequest(std::move(battle), _rules, Engine::Bind(this, handleResponse), Engine::Bind(this, end));
}

void ArenaTournamentService::RequestTimeoutStatus(const std::string& tournamentId) {
  SetBattleInProgress("");
  RequestPollStatus({tournamentId}, true);
}

void ArenaTournamentService::ApplyEndedBattle(const std::string& tournamentId,
                                              const TFinishArenaBattleResponse& response) {
  std::map<std::string, std::vector<TArenaBattle>> battles;
  for (const TArenaBattle& battle : response.FinishedBattles) battles[battle.EventId].push_back(battle);
  for (const auto& [id, ofTournament] : battles) {
    if (const Tournament tournament = GetTournamentById(id))
      tournament->UpdateBattleDetails(Parser::Parse(ofTournament));
  }

  const Tournament tournament = GetTournamentById(tournamentId);
  if (!tournament) return;
  auto& rewards = _milestoneRewards[tournamentId];
  PiecesByCharacter pieces;
  for (size_t i = tournament->Milestones.size(); i-- > 0;) {  // from the last: the player has all pieces already
    const auto reached = response.MilestoneResults.find(tournament->Milestones[i].Identifier);
    if (reached == response.MilestoneResults.end()) continue;
    tournament->AchievedMilestones.insert(reached->first);
    rewards.push_back(MakeMilestoneReward(*tournament, i, GIItemDropEntity::Parse(reached->second), pieces));
  }
  std::ranges::stable_sort(rewards, {}, &ArenaMilestoneReward::MilestoneNumber);
}

// ---- Milestones

ArenaMilestoneReward ArenaTournamentService::MakeMilestoneReward(const ArenaTournamentInfo& tournament,
                                                                 size_t milestone, const Drops& drops,
                                                                 PiecesByCharacter& pieces) const {
  ArenaMilestoneReward reward{tournament.Milestones[milestone].Identifier, drops, int32_t(milestone) + 1, {}};
  for (const auto& drop : drops) {
    const auto piece = _gameItemService->GetGameItemById<GICharacterPiece>(drop->ItemId);
    if (!piece) continue;
    const auto shown = pieces.find(piece->CharacterId());
    const auto owned = _inventoryService->GetItemByItemId(drop->ItemId);
    const int32_t end = shown != pieces.end() ? shown->second.StartCountPieces : owned ? owned->Quantity : 0;
    const CharacterPiecesCounts counts{std::max(end - drop->Amount, 0), std::max(end, 0)};
    reward.PiecesCount[piece->CharacterId()] = pieces[piece->CharacterId()] = counts;
  }
  return reward;
}

std::optional<ArenaMilestoneReward> ArenaTournamentService::TryPopAvailableMilestoneRewards(
    const std::string& tournamentId) {
  const auto found = _milestoneRewards.find(tournamentId);
  if (found == _milestoneRewards.end() || found->second.empty()) return {};
  auto& rewards = found->second;
  ArenaMilestoneReward reward = std::move(rewards.front());
  rewards.erase(rewards.begin());
  return reward;
}

// ---- The end of a tournament

void ArenaTournamentService::RequestClaimRewards(const std::string& tournamentId, Claimed claimed, Done failed) {
  TClaimArenaTournamentRewardRequest request;
  request.EventId = tournamentId;
  auto handleResponse = [this, tournamentId, claimed, failed](const TClaimArenaTournamentRewardResponse& reply) {
    const Tournament tournament = GetTournamentById(tournamentId);
    if (!tournament) return failed();  // the tournament is over meanwhile; the player has the rewards
    if (reply.FinalLeaderboard.IsSet()) {
      tournament->UpdateOrCrateLeaderboard(Parser::Parse(*reply.FinalLeaderboard));
      OnTournamentUpdated.Raise(tournament, ETournamentUpdateType::Leaderboard);
    }
    tournament->MarkAsClaimed();
    OnTournamentUpdated.Raise(tournament, ETournamentUpdateType::State);
    claimed(tournament, GIItemDropEntity::Parse(reply.ItemDrops), reply.MaskCount);
  };
  // The server may have granted the rewards despite the error. Then the player owns more than before.
  auto handleFailure = [handleResponse, failed](const ErrorResponse& error) {
    const InventoryFacade::CurrencyFilter& owned = The<InventoryFacade>()->Currency;
    TClaimArenaTournamentRewardResponse response;
    response.MaskCount = owned.Mask;
    for (const auto& drop : The<LostResponses>()->GainsSince(error)) {
      if (drop->ItemId == owned.MaskId) continue;
      TItemDrop& item = response.ItemDrops.emplace_back();
      item.ItemId = drop->ItemId;
      item.Amount = drop->Amount;
    }
    if (!response.ItemDrops.empty()) return handleResponse(response);
    failed();
  };
  Call<ClaimArenaRewards>(request,
                          {.Group = EServiceErrorGroup::ArenaTournaments,
                           .ShouldReportFirst = true,
                           .AfterLostResponse = CallRules::ReloadThenFail},
                          Engine::Bind(this, handleResponse), Engine::Bind(this, handleFailure));
}

// ---- Tables of rewards

void ArenaTournamentService::GetArenaRewardHashInfoList(Engine::Ref<RewardInjection> injection, Ids rewardHashes,
                                                        Done callback, Done failed) {
  std::erase_if(rewardHashes,
                [this](const std::string& hash) { return _rewards && _rewards->GetRewardsByHashReference(hash); });
  if (rewardHashes.empty()) return callback();
  auto storeRewards = [this, injection, callback](const RewardInfoServiceOnline::Lists& lists) {
    if (!_rewards) _rewards.emplace(RewardInfoListHelper::Rewards(), injection);
    _rewards->UpdateRewardHashInfoMap(lists);
    callback();
  };
  _rewardInfoService->ListRewardHashInfo(rewardHashes, Engine::Bind(this, storeRewards), std::move(failed));
}

void ArenaTournamentService::GetArenaRewardDrops(Engine::Ref<RewardInjection> injection, const std::string& rewardHash,
                                                 bool enableSpecial,
                                                 Engine::Callback<void(const RewardDrops&)> callback,
                                                 Engine::Callback<void(const std::string&)> failed) {
  auto passDrops = [this, rewardHash, enableSpecial, callback] {
    RewardDrops drops;
    UpdateArenaRewardDropsNonAlloc(drops, rewardHash, enableSpecial);
    callback(drops);
  };
  GetArenaRewardHashInfoList(std::move(injection), {rewardHash}, Engine::Bind(this, passDrops),
                             [failed, rewardHash] { failed(rewardHash); });
}

void ArenaTournamentService::UpdateArenaRewardDropsNonAlloc(RewardDrops& drops, const std::string& rewardHash,
                                                            bool enableSpecial) const {
  if (_rewards) _rewards->UpdateRewardDropsNonAlloc(drops, rewardHash, enableSpecial);
}

}  // namespace Quib
