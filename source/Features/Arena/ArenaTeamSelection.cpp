#include "source/Features/Arena/ArenaTeamSelection.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = ECharacterSelectionState;
using Tournament = std::shared_ptr<ArenaTournamentInfo>;

static SharedGuard ShowArt(const Tournament& tournament, const Engine::Callback<void(const TeamSelectionArt&)>& show) {
  auto art = std::make_shared<TournamentArt>();
  art->Load(*tournament, [tournament, show](const ArenaTournamentAssets& assets) {
    const auto& totem = tournament->ArenaSpecialMechanicsTotem;
    show({.Cover = assets.Cover,
          .TotemMask = assets.TotemMask,
          .CoverColor = assets.CoverColor,
          .RibbonColor = assets.RibbonColor,
          .TotemPath = The<AssetFacade>()->GetAssetEnginePath(totem ? totem->TotemImageId : ""),
          .HasTotem = assets.TotemMask != nullptr});
  });
  return art;
}

void DescribeTournament(const Tournament& tournament, TeamSelectionContext& context) {
  context.TeamSelectionKind = ETeamSelectionKind::Arena;
  context.MatchTitle = tournament->TitleLocKey();
  context.RecommendedCharacters = tournament->RecommendedCharacters;
  context.OwnSortingOption = ESortingOptions::Featured;
  context.AttackerInjectableSkills = tournament->AttackerInjectableSkills;
  context.HighlightedTags = tournament->HighlightedTags;
  context.ShowArt = [tournament](const auto& show) { return ShowArt(tournament, show); };
  context.OpenInfo = [tournament] {
    const EArenaInfoPopupTab tab = The<ArenaTournamentFacade>()->GetTotemTargetTabForTournament(*tournament);
    Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_INFO_POPUP,
                                               ArenaInfoPopupContext{tournament, tab});
  };
}

std::string SetAttackerArenaTeamSelectionContext::Description() const {
  const std::string rule = SetAttackerTeamSelectionContext::Description();
  return rule.empty() ? TournamentInfo->DescriptionLocKey() : rule;
}

// A character who defends the player in a tournament can't attack in it.
std::optional<State> SetAttackerArenaTeamSelectionContext::SelectionStateOf(const CharacterDataInfo& character) const {
  if (!TournamentInfo) return std::nullopt;
  const std::string& id = character.GameItemId();
  if (TournamentInfo->ExhaustAttackers && TournamentInfo->BattleInfo) {
    const auto& used = TournamentInfo->BattleInfo->UsedAttackers;
    if (std::ranges::find(used, id) != used.end()) return State::ArenaAttackerExhausted;
  }
  if (!TournamentInfo->Leaderboard) return std::nullopt;
  const auto& competitors = TournamentInfo->Leaderboard->Competitors();
  const auto player =
      std::ranges::find_if(competitors, [](const auto& competitor) { return competitor->IsCurrentPlayer(); });
  if (player == competitors.end()) return std::nullopt;
  const auto& defenders = (*player)->Defenders;
  const bool isDefender = std::ranges::find(defenders, id, &Arena::Character::Id) != defenders.end();
  return isDefender ? State::IsArenaDefender : State::Available;
}

}  // namespace Quib
