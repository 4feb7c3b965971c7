// The player's part in a tournament: joining it, the opponents, and claiming the rewards.

#include "framework/UI/UIManager.h"
#include "source/Common/Content/ArenaBattleHistoryManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/FileIO.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"
#include "source/Features/Arena/ArenaLocalNotificationManager.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTeamSelection.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

// ---- Joining

void ArenaTournamentFacade::StartDefendersSetup(const Tournament& tournament) {
  auto context = std::make_shared<SetDefendersArenaTeamSelectionContext>();
  DescribeTournament(tournament, *context);
  context->Tournament = tournament;
  context->OpensNextScreen = true;
  context->MinCharactersPerTeam = int32_t(Team::Slots);
  context->Restrictions = std::make_shared<StageRestrictions>(tournament->DefendersRestrictions);
  context->TeamKey = "arena_defense_" + tournament->Id;
  context->EndsAt = [tournament] { return tournament->EventClaimDate; };  // nobody can join later
  context->OnTimeOut = Engine::Bind(this, [this, tournament] {
    ShowTournamentOver(tournament, "arena_lobby_invalid_view_state_popup_title",
                       "arena_lobby_invalid_view_state_popup_desc");
  });
  context->OnTeamSelectionCompleted = Engine::Bind<&ArenaTournamentFacade::OnDefenderTeamSelectionCompleted>(this);
  _teamSelectionFacade->OpenDefenseScreen(std::move(context));
}

bool ArenaTournamentFacade::OnDefenderTeamSelectionCompleted(const std::shared_ptr<Team>& team,
                                                             TeamSelectionContext& context) {
  const Tournament tournament = dynamic_cast<SetDefendersArenaTeamSelectionContext&>(context).Tournament;
  const Ids defenders = team->GetCharacterIds(false, true);
  const SubscriptionCost* cost = GetSubscriptionCost(*tournament);
  if (!cost || cost->ItemId != _inventoryFacade->Currency.GemId) {
    Join(tournament, defenders);
    return true;
  }
  auto join = [this, tournament, defenders] {
    _teamSelectionFacade->FinishSetDefendersSelection(true);
    Join(tournament, defenders);
  };
  ActionDialogHelper::ShowGemDialog(Engine::Bind(this, join), EActionDialogueType::GemConfirm,
                                    "arena_hub_gem_dialog_confirmation_description", std::to_string(cost->Quantity),
                                    true, {}, 1);
  return false;  // the selection stays open until the player has confirmed the price
}

void ArenaTournamentFacade::Join(const Tournament& tournament, Ids defenders) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  gadgets->RequestUpdateGadgets();  // before joining: the server accepts no gadget changes of defenders
  _arenaService->RequestArenaSubscribe(tournament->Id, std::move(defenders),
                                       [tournament, lock = UIManagerUtils::Lock(true)] {
                                         UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY,
                                                                           tournament);
                                       },
                                       {});
}

// The first price that the player can pay, else that of the highest tier.
const SubscriptionCost* ArenaTournamentFacade::GetSubscriptionCost(const ArenaTournamentInfo& tournament) const {
  if (tournament.IsSubscriptionFree() || tournament.Costs.empty()) return nullptr;
  for (const auto& [tier, cost] : tournament.Costs) {
    if (_inventoryFacade->GetItemQuantity(cost.ItemId) >= cost.Quantity) return &cost;
  }
  const auto tier = [](const auto& cost) { return cost.first; };
  return &std::ranges::max_element(tournament.Costs, {}, tier)->second;
}

// ---- Opponents

void ArenaTournamentFacade::SetCompetitorsNonAlloc(const Tournament& tournament,
                                                   std::vector<TournamentMatchmakingItemContext>& competitors,
                                                   Ids& taggedCharacterIds) const {
  competitors.clear();
  taggedCharacterIds.clear();
  if (!tournament->BattleInfo || !tournament->Leaderboard) return;
  for (const auto& battle : tournament->BattleInfo->GetBattlesOf(AccountSystem::Instance().Owner())) {
    const auto competitor = tournament->Leaderboard->GetCompetitorById(battle.DefenderId);
    if (!competitor) {
      QuibDebug::LogError("Error updating arena matchmaking: unknown competitor " + battle.DefenderId);
      continue;
    }
    auto& row = competitors.emplace_back();
    row.Competitor = competitor;
    row.TournamentInfo = tournament;
    row.IsBattleFinished = battle.HasValidScore;
    row.BattleScore = battle.Score;
    for (const Arena::Character& defender : competitor->Defenders) {
      const auto item = _gameItemFacade->GetGameItemById<GICharacter>(defender.Id);
      if (!item) continue;  // unknown: from a newer catalogue
      const CharacterProgress progress{defender.Level, defender.Quality, defender.Evolution, defender.ActivePromotion,
                                       defender.PromotionOwned};
      auto& character = row.Characters.emplace_back(std::make_shared<GICharacterAttributeData>(item, progress));
      character->ApplyAllBoosts(defender.StatBoosts, defender.GadgetsTotalBoosts);
      character->BattleGadgets = defender.BattleGadgets;
      row.TotalCharactersPower += character->Power();
      taggedCharacterIds.push_back(defender.Id);
    }
  }
}

void ArenaTournamentFacade::HandleSetArenaAttackersError() {
  PollTournaments([] {
    const auto game = The<QuibStateManager>();
    if (game->CurrentState() == GameState::Home) {
      UIManager::Instance().DisableLayer(2);
      UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY);
      UIManager::Instance().ChangeState(TeamsStates::SET_ATTACKERS);
    } else {
      The<QueueService>()->Enqueue(std::make_shared<ChangeStateFromHomeScreenCommand>(
          TeamsStates::SET_ATTACKERS, EQueuePriority::UIState_SetAttackers, /*invalidDuringTutorial=*/true));
      game->RequestStateChange(GameState::Home);
    }
  });
}

struct JsonFileConversion : IDownloadableAssetConversion<ArenaTournamentFacade::BattleScript> {
  ArenaTournamentFacade::BattleScript Convert(const Engine::Bytes& data) const override {
    return ArenaBattleScriptJsonParser::FromJson(FileIO::TextOf(data));
  }
  void Unload(const ArenaTournamentFacade::BattleScript&) const override {}
  bool RequiresMainThread() const override { return false; }
};

DownloadableAssetRef<ArenaTournamentFacade::BattleScript> ArenaTournamentFacade::RequestBattleScript(
    const std::string& path, Engine::Callback<void(const BattleScript&)> callback) {
  static const JsonFileConversion toBattleScript;
  if (path.empty()) return nullptr;
  const auto history = QuibStaticContentManager::Instance().GetManager<ArenaBattleHistoryManager>();
  return DownloadableAssetSystem::Instance().LoadAsset<BattleScript>(
      history->BattleHistoryCdnPath() + "/" + path, toBattleScript,
      [callback](const DownloadableAssetRef<BattleScript>& script) { callback(script->Asset()); },
      [callback] { callback(nullptr); });
}

// ---- The end

// Clears the player's outdated data in the tournament and polls the server.
void ArenaTournamentFacade::ResetAndPoll(const Tournament& tournament, Done callback) {
  tournament->ClearEventDetails();
  PollTournaments(std::move(callback));
}

void ArenaTournamentFacade::LeaveToHub(const Tournament& tournament) {
  ResetAndPoll(tournament, [lock = UIManagerUtils::Lock(true)] {
    The<BackButtonFacade>()->ClearStack();  // otherwise the back key would lead here again
    UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_HUB);
  });
}

void ArenaTournamentFacade::ShowTournamentOver(const Tournament& tournament, const std::string& title,
                                               const std::string& text, const std::string& button) {
  ActionDialogHelper::ShowDialog(Engine::Bind(this, [this, tournament] { LeaveToHub(tournament); }),
                                 EActionDialogueType::Confirm, title, text, button, "", false, {}, 1);
}

void ArenaTournamentFacade::RequestClaimTournamentRewards(const Tournament& tournament) {
  if (GetState(*tournament) == ETournamentState::Claimable) {
    auto restart = [this, tournament, lock = UIManagerUtils::Lock(true)] { ResetAndPoll(tournament, [lock] {}); };
    _arenaService->RequestClaimRewards(tournament->Id, Engine::Bind<&ArenaTournamentFacade::ShowClaimed>(this),
                                       Engine::Bind(this, std::move(restart)));
    return;
  }
  const std::string key = "arena_lobby_claim_failed_event_ended_";
  ShowTournamentOver(tournament, key + "title", key + "message", key + "ok_btn");
}

void ArenaTournamentFacade::ShowClaimed(const Tournament& tournament,
                                        const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards,
                                        int32_t maskCount) {
  ArenaClaimRewardsContext context{.Tournament = tournament, .Rewards = rewards};
  context.PlayerPosition = tournament->GetPlayerRankNumber();
  const auto competitors =
      tournament->Leaderboard ? tournament->Leaderboard->Competitors() : ArenaTournamentLeaderboard::CompetitorList();
  for (int32_t rank = 1; rank <= int32_t(competitors.size()); ++rank) {
    if (rank > 3 && rank != context.PlayerPosition) continue;
    const auto& competitor = competitors[size_t(rank) - 1];
    context.Competitors.push_back({competitor, rank, competitor->TotalBattlesDone, tournament->MaxBattlesPerPlayer(),
                                   rank == context.PlayerPosition, tournament->Id});
  }
  const ArenaMasksCountInfo masks = tournament->GetArenaMaskCountInfoByRank(context.PlayerPosition);
  context.Masks = masks.MaskCount;
  context.ShowMasks = masks.ShowMasks;
  if (masks.ShowMasks && maskCount != _inventoryFacade->Currency.Mask) {
    _inventoryService->SetItemAmount(_inventoryFacade->Currency.MaskId, maskCount);
  }
  UIManager::Instance().ChangeState(State::RANKING_LEADERBOARDS, context);
}

bool ArenaTournamentFacade::TryPopMilestoneRewards(const Tournament& tournament) {
  const auto reward = _arenaService->TryPopAvailableMilestoneRewards(tournament->Id);
  if (reward) ShowTournamentRewardsPopup(*tournament, *reward);
  return reward.has_value();
}

void ArenaTournamentFacade::ShowTournamentRewardsPopup(const ArenaTournamentInfo& tournament,
                                                       const ArenaMilestoneReward& milestone) {
  const std::string title =
      Localized(tournament.TitleLocKey()) + "\n" + Localized("arena_lobby_milestone_title", milestone.MilestoneNumber);
  _rewardPopupFacade->ShowRewardsPopup(
      _rewardPopupFacade->MakeGroup(title, milestone.Rewards, {.PiecesCount = &milestone.PiecesCount}));
}

void ArenaTournamentFacade::OpenMaskInfoPopup() {
  InfoRewardPopupData data;
  data.GameItem = The<LeaderboardFacade>()->GetRewardEloItemByFeature(PlayerFeatureType::ArenaTournaments);
  data.LayerToCloseOverride = 2;
  data.OnDisposeDelegate = UIManagerUtils::CreateChangeToCurrentStateAction(2);
  UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_POPUP, data);
}

void ArenaTournamentFacade::GetArenaRewardHashInfoList(Ids rewardHashes, Done callback, Done failed) {
  _arenaService->GetArenaRewardHashInfoList(_rewardInjection, std::move(rewardHashes), std::move(callback),
                                            std::move(failed));
}
void ArenaTournamentFacade::GetArenaRewardDrops(const std::string& rewardHash, bool enableSpecial,
                                                Engine::Callback<void(const RewardDrops&)> callback,
                                                Engine::Callback<void(const std::string&)> failed) {
  _arenaService->GetArenaRewardDrops(_rewardInjection, rewardHash, enableSpecial, std::move(callback),
                                     std::move(failed));
}
void ArenaTournamentFacade::UpdateArenaRewardDropsNonAlloc(RewardDrops& drops, const std::string& rewardHash,
                                                           bool enableSpecial) const {
  _arenaService->UpdateArenaRewardDropsNonAlloc(drops, rewardHash, enableSpecial);
}

}  // namespace Quib
