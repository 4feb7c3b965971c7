#include "source/Features/AllianceWars/Overview/AllianceWarsRankRewardTab.h"

#include <algorithm>

#include "protocol/war_state.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Page = AllianceWarsRankRewardTab;
using enum EAllianceWarsPhase;

DESCRIBE(AllianceWarsRankRewardTab, TabElementViewModel, IsElistment, IsLoadingScore, IsLoadingRewards, RankingInfo,
         CurrentInvasionTitle, InvasionNumber, HasPairings, Alliance1Name, Alliance2Name, Alliance3Name, Alliance4Name,
         Alliance1Pallete, Alliance2Pallete, Alliance3Pallete, Alliance4Pallete, Alliance1Wins, Alliance2Wins,
         Alliance3Wins, Alliance4Wins, Alliance1WinningByTime, Alliance2WinningByTime, Alliance3WinningByTime,
         Alliance4WinningByTime, ShowNextInvasionButton, ShowPreviousInvasionButton, ShowTimer,
         ShowNextWarMapRewardsButton, ShowPreviousWarMapRewardsButton, MapTitleKey, MapIcon, LockIconVisible,
         IsGrayedOut, ShowMapIconGlow, Rank1Rewards, Rank2Rewards, Rank3Rewards, Rank4Rewards, Rank1IsCurrentRank,
         Rank2IsCurrentRank, Rank3IsCurrentRank, Rank4IsCurrentRank, OnNextInvasionButtonClick,
         OnPreviousInvasionButtonClick, OnNextRewardsButtonClick, OnPreviousRewardsButtonClick);

void Page::OnTabSelected(const Engine::Any&) {
  const auto wars = The<AllianceWarsFacade>();
  _score = nullptr;
  CurrentInvasionTitle = "";
  InvasionNumber = 0;
  HasPairings = false;
  ShowNextInvasionButton = ShowPreviousInvasionButton = ShowTimer = false;
  RankingInfo.Clear();
  IsElistment = wars->IsEnlistmentPhase();
  wars->OnRewardsLoaded().Add(Engine::Bind<&Page::HandleRewards>(this));
  IsLoadingRewards = !wars->AreRewardsLoaded();
  if (IsLoadingRewards) wars->LoadRewardsInfo();
  ShowMap(wars->GetCurrentMapPreviewIndex());
  if (IsElistment) return;
  _tabController->GetContextAsync(_latestResponse.MakeCallback([this, wheel = GuardFlag(IsLoadingScore)](
                                                                   const Engine::Any& score) { ApplyScore(score); }),
                                  GetTabId());
}

void Page::OnTabUnselected() {
  _latestResponse.Forget();
  The<AllianceWarsFacade>()->OnRewardsLoaded().Remove(Engine::Bind<&Page::HandleRewards>(this));
}

void Page::HandleRewards() {
  IsLoadingRewards = false;
  ShowMap(_map);
}

// ---- The invasions

static int32_t InvasionOf(EAllianceWarsPhase phase) {  // 0 if there is none
  return IsInvasion(phase) ? int32_t(phase) - int32_t(Invasion1) + 1 : phase == Celebration ? 3 : 0;
}

void Page::ApplyScore(const Engine::Any& score) {
  _score = score.TryShare<WarOverallScoreStateInfo>();
  if (!_score) return;
  RankingInfo = _score->AlliancesRanking;
  ShowMap(_map);
  ShowInvasion(std::max(InvasionOf(The<AllianceWarsFacade>()->GetWarPhase()), 1));
}

// With equal victories, the alliance that reached them first leads.
static bool LeadsByTime(const Client::TWarScore& own, const Client::TWarScore& other) {
  return own.Wins == other.Wins && own.LastWinTimestamp < other.LastWinTimestamp;
}

void Page::ShowInvasion(int32_t number) {
  const auto wars = The<AllianceWarsFacade>();
  const EAllianceWarsPhase phase = wars->GetWarPhase();
  InvasionNumber = number;
  ShowTimer = IsInvasion(phase) && number == InvasionOf(phase);
  ShowNextInvasionButton = number < InvasionOf(phase);
  ShowPreviousInvasionButton = number > 1;
  CurrentInvasionTitle = AllianceWarsEventData::GetInvasionLabelByNumber(number);
  const auto war = wars->GetWarGroupStateInfo();

  struct Place {
    PropertyBinding<std::string>& Name;
    PropertyBinding<Flag>& Flag;
    PropertyBinding<int32_t>& Wins;
    PropertyBinding<bool>& LeadsByTime;
  } places[] = {{Alliance1Name, Alliance1Pallete, Alliance1Wins, Alliance1WinningByTime},
                {Alliance2Name, Alliance2Pallete, Alliance2Wins, Alliance2WinningByTime},
                {Alliance3Name, Alliance3Pallete, Alliance3Wins, Alliance3WinningByTime},
                {Alliance4Name, Alliance4Pallete, Alliance4Wins, Alliance4WinningByTime}};
  for (Place& place : places) {  // a war may have fewer alliances
    place.Name = "";
    place.Flag = Flag();
    place.Wins = 0;
    place.LeadsByTime = false;
  }
  HasPairings = _score && _score->InvasionResults.contains(number);
  if (!HasPairings) return;
  size_t next = 0;
  for (const Client::TWarCurrentInvasion& pairing : _score->InvasionResults.at(number)) {
    if (next + 1 >= std::size(places)) break;
    const auto show = [&](const std::string& id, const Client::TWarScore& own, const Client::TWarScore& other) {
      Place& place = places[next++];
      const auto alliance = war ? war->GetWarGroupAlliance(id) : nullptr;
      place.Name = alliance ? alliance->Name : "";
      if (war) place.Flag = war->GetAllianceFlag(id);
      place.Wins = own.Wins;
      place.LeadsByTime = LeadsByTime(own, other);
    };
    show(pairing.AllianceA, *pairing.ScoreA, *pairing.ScoreB);
    show(pairing.AllianceB, *pairing.ScoreB, *pairing.ScoreA);
  }
}

// ---- The rewards

void Page::ShowMap(int32_t index) {
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars->GetCurrentEventData();
  if (!war || war->Configuration->WarMapPreviews.empty()) return;
  const auto& maps = war->Configuration->WarMapPreviews;
  const int32_t last = int32_t(maps.size()) - 1, own = wars->GetCurrentMapPreviewIndex();
  _map = std::clamp(index, 0, last);
  const auto& map = maps[size_t(_map)];
  ShowPreviousWarMapRewardsButton = _map > 0;
  ShowNextWarMapRewardsButton = _map < last;
  MapTitleKey = map.TitleKey();
  if (const std::string icon = map.IconPath(); !icon.empty()) MapIcon = icon;
  LockIconVisible = own < _map;
  IsGrayedOut = _map < own;
  ShowMapIconGlow = _map == own;

  const int32_t position = _score && ShowMapIconGlow ? _score->GetPlayerAlliancePosition() : -1;
  const std::pair<PropertyBinding<RewardInfoList::Items>&, PropertyBinding<bool>&> ranks[] = {
      {Rank1Rewards, Rank1IsCurrentRank},
      {Rank2Rewards, Rank2IsCurrentRank},
      {Rank3Rewards, Rank3IsCurrentRank},
      {Rank4Rewards, Rank4IsCurrentRank}};
  int32_t rank = 0;
  for (auto& [rewards, isOwn] : ranks) {
    ++rank;
    isOwn = rank == position;
    const auto found = std::ranges::find_if(map.AllianceRankPlayerRewards, [rank](const Client::TRankedReward& reward) {
      return reward.MinRank <= rank && rank <= reward.MaxRank;
    });
    const bool isKnown = found != map.AllianceRankPlayerRewards.end();
    const auto table = isKnown ? wars->GetRewardInfoFromHash(found->RewardHashIdentifier) : nullptr;
    rewards = table ? table->Guaranteed : RewardInfoList::Items();
  }
}

}  // namespace Quib
