// The content of an event's page: its tier, the rewards there, the next milestone, how it ended.

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/Events/EventLeaderboardViewModel.h"
#include "source/Features/Leaderboards/Leagues/CompetitiveLeaderboardViewModel.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EEventLeaderboardState;

static std::string WithCommas(int64_t number) { return StringUtils::ToUnitPresentationCommaOnly(number); }

// The configuration may arrive later than the event.
const EventLeaderboardConfig& EventLeaderboardViewModel::Config() const {
  static const EventLeaderboardConfig none;
  return _event->Config ? *_event->Config : none;
}
const EventLeaderboardTier* EventLeaderboardViewModel::PlayerTier() const {
  const EventLeaderboardLeague* league = Config().DefaultLeague();
  if (!league) return nullptr;
  const auto mine = std::ranges::find(league->Tiers, _event->Competitor.Tier, &EventLeaderboardTier::TierPriority);
  return mine == league->Tiers.end() ? nullptr : &*mine;
}

void EventLeaderboardViewModel::ShowTier(int32_t tierIndex) {
  _tierIndex = tierIndex;
  _shownPlace = {_event->Competitor.Score, _event->Competitor.Position};
  if (_leagues) _leagues->HideCompetitiveLeaderboard();
  const bool isGoingOn = _clock.Show(*_event);
  _shownRun = {_event->StartDate, _event->State};
  ShowEventLeaderboard = ShowEventLeaderboardsBottomButtons = true;
  EnableEventLeaderboardTimer = isGoingOn && _event->State != Preview;
  ShowState();
  if (const EventLeaderboardTier* tier = Config().FindTier(tierIndex)) {
    ShowPointsToTiers(*tier);
    ShowRange(*tier);
  }
  ShowTexts();
  LoadLook();
  if (RewardCentralizer) ShowTierRewards();
  ShowMilestones();
  ShowAlliance();
}

void EventLeaderboardViewModel::ShowState() {
  const bool isIn = _event->IsPlayerParticipating(), isClaimed = _event->Claimed;
  IsEventLeaderboardClaimable = _event->State > Started;
  IsEventLeaderboardClaimed = isClaimed || !isIn;
  MyRankButtonInteractable = isIn;
  EventLeaderboardClaimedText =
      Localized(isIn ? "leaderboard_milestone_claimed_rewards" : "leaderboard_milestone_not_available_rewards");
  FlagColor = isIn ? _participatingColor : _notParticipatingColor;
  FlagText = Localized(!isIn                    ? "leaderboard_panel_event_is_over_not_claimable"
                       : _event->State == Claim ? "leaderboard_panel_event_is_over_claimable"
                                                : "leaderboard_panel_event_is_over_claimed");
}

// ---- The tier

void EventLeaderboardViewModel::ShowPointsToTiers(const EventLeaderboardTier& tier) {
  EventLeaderboardPlayerTier = Localized("leaderboard_panel_tier", tier.TierPriority);
  if (const auto color = Engine::ParseColor(tier.BackgroundColor)) EventLeaderboardPlayerTierColor = *color;
  const EventLeaderboardTier* mine = PlayerTier();
  EnableRankUpButtonBinding = EnableTopRankButtonBinding = tier.TierIndex > 0;
  EnableRankDownButtonBinding = Config().FindTier(tier.TierIndex + 1) != nullptr;
  EnableMyRankButtonBinding = mine && _event->IsPlayerParticipating() && mine != &tier;
}

// The reward for the player's own place, or in another tier for its best places.
void EventLeaderboardViewModel::ShowRange(const EventLeaderboardTier& tier) {
  const bool isMine = _event->IsPlayerParticipating() && &tier == PlayerTier();
  const int32_t first = tier.LowerBound + 1;
  const auto* range = tier.FindRange(isMine ? std::max(_event->Competitor.Position, first) : first);
  if (!range) return;
  EventLeaderboardRank = Localized("leaderboard_panel_rank", EventLeaderboardFacade::GetFormattedRankRange(*range));
  TierRewardDrops = RewardHelper::GetRewardInfoItems(*range->Rewards);
}

void EventLeaderboardViewModel::ShowTierRewards() {
  The<EventLeaderboardFacade>()->CheckUpdateRangeBoundScores(_event->InstanceId);
  std::vector<EventLeaderboardInfoRewardContext> rows;
  const EventLeaderboardLeague* league = Config().DefaultLeague();
  for (size_t i = 0; league && i < league->Tiers.size(); ++i) {
    const EventLeaderboardTier& tier = league->Tiers[i];
    if (i > 0 || _event->IsZaphRelated()) rows.emplace_back(_event, int32_t(i));
    for (size_t range = 0; range < tier.RewardInfoMap.size(); ++range) {
      rows.emplace_back(_event, int32_t(i), int32_t(range));
    }
  }
  TierRewards = rows;
}

// ---- The event

void EventLeaderboardViewModel::ShowTexts() {
  const EventLeaderboardLeague* league = Config().DefaultLeague();
  EventLeaderboardTitle = league ? Localized(league->NameLocKey) : "";
  EventLeaderboardDescription = Localized(Config().DescriptionLocKey);
  EventLeaderboardShortDescription = Localized(Config().ShortDescriptionLocKey);
  EventLeaderboardTitleRibbonColor = Config().RibbonColorOf(0);
  ScoreRules = Config().ScoringRules;
}

void EventLeaderboardViewModel::LoadLook() {
  const EventLeaderboardLeague* league = Config().DefaultLeague();
  const std::string path = league ? The<AssetFacade>()->GetAssetEnginePath(league->AssetObjectId) : "";
  if (!_lookPath.empty() && path == _lookPath) return;
  _lookPath = path;
  IsLoadingEventLeaderboardAssets = true;
  const auto show = [this](const LeaderboardLeagueAssets& assets, const std::string&) {
    IsLoadingEventLeaderboardAssets = false;
    EventLeaderboardPalette = assets.Pallete;
    EventBackground = assets.Pallete ? assets.Pallete->BGTexture : nullptr;
  };
  EventLeaderboardFacade::LoadEventLeaderboardLeagueAssets(_look, path, Engine::Bind(this, show));
}

void EventLeaderboardViewModel::ShowMilestones() {
  const std::vector<EventLeaderboardMilestone>& all = Config().Milestones;
  const int32_t score = _event->Competitor.Score;
  const EventLeaderboardMilestone* next = _event->NextMilestone();
  MilestoneAchievedText = EventLeaderboardFacade::GetMilestoneTitle(*_event);
  const int32_t aim = next ? next->MilestoneScore : all.empty() ? 0 : all.back().MilestoneScore;
  MilestoneProgression = EventLeaderboardFacade::GetPlayerMilestoneProgression(score, aim);
  MilestoneProgressionText = Engine::Format("{0}/{1}", score, aim);
  MilestoneButtonText = Localized("leaderboard_milestone_button");
}

// ---- The alliance

void EventLeaderboardViewModel::ShowAlliance() {
  const bool isZaph = _event->IsZaphRelated();
  LayoutGroupPadding = Engine::Padding{isZaph ? 360.0f : 232.0f, 10, 6, 4};
  IsZaphRelated = isZaph;
  MyRankButtonLocKey = isZaph ? "league_my_alliance_rank_button" : "league_my_rank_button";
  const auto alliances = The<AllianceFacade>();
  if (!isZaph || !alliances->IsPlayerInAlliance()) return;
  const PlayerItemAlliance& own = *alliances->PlayerItemAlliance;
  const int32_t position = _event->Competitor.Position;
  AllianceName = AllianceWords::Name(own.Tag, own.Name, '\n');
  AllianceScore = WithCommas(_event->Competitor.Score);
  AlliancePosition = position < 1 ? "" : std::to_string(position);
  PlayerBattleScore = WithCommas(The<ZaphEventFacade>()->GetHighestScoreFromEvent(*_event));
  FlagSourceAndPaletteIds = own.AllianceFlagSourceAndPaletteAssetIds();
  PlayerAchievementScore = "";
  RequestContribution();
}

// The part of the player's contribution that doesn't come from the best battle comes from achievements.
void EventLeaderboardViewModel::RequestContribution() {
  const auto alliances = The<AllianceFacade>();
  const auto show = [this, event = _event](const Competitors&, const std::optional<EventLeaderboardCompetitor>& own) {
    if (event != _event) return;
    const int64_t battles = The<ZaphEventFacade>()->GetHighestScoreFromEvent(*event);
    const int64_t achievements = (own ? own->Score : 0) - battles;
    PlayerAchievementScore = achievements < 0 ? "-" : WithCommas(achievements);
  };
  The<EventLeaderboardFacade>()->GetAllianceIndividualContribution(
      {alliances->GetCurrentAllianceId(), _event->InstanceId, alliances->GetMaxAllianceSize()},
      Engine::Bind(this, show), {});
}

}  // namespace Quib
