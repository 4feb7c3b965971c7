/*
 * Turns protocol records of event leaderboards into the game's own structures and answers lookups
 * on them. The two public constructors are the entry points, and the overloads of Read convert the
 * nested parts. Positions need care: those of competitors are shifted to count from 1, while the
 * bounds of tiers are shifted to count from 0. Lists keep the order of the records, and the
 * lookups depend on that order.
 */
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"

#include "protocol/event_leaderboard_config.h"
#include "source/Game/Catalogue/Models/GIReward.h"

namespace Quib {

using namespace Client;

// ---- Competitors

// A competitor without points has no position, whatever the server says. The server counts positions from 0.
template <class T>
static void Read(const T& record, EventLeaderboardCompetitor& competitor) {
  competitor.Claimed = record.Claimed;
  competitor.League = record.League;
  competitor.Score = record.Score;
  // Without points, Tier and Position keep the values they had before the call, which is why the
  // constructor below starts from the default one. With points, a record's position 0 becomes 1.
  if (competitor.Score != 0) {
    competitor.Tier = record.Tier;
    competitor.Position = record.Position + 1;
  }
  if (!record.AllianceInfo.IsSet()) return;
  const TAllianceInfo& alliance = *record.AllianceInfo;
  competitor.AllianceInfo = {alliance.Id, alliance.Name, alliance.Label, {alliance.Source, alliance.Palette}};
}

// The alliance part decides: if it is set, the player part is ignored. A record without it must
// carry PlayerInformation. An alliance takes its name from AllianceInfo, and only if that was
// sent.
EventLeaderboardCompetitor::EventLeaderboardCompetitor(const TLeaderboardEventCompetitorInformation& record)
    : EventLeaderboardCompetitor() {
  if (record.AllianceInformation.IsSet()) {
    Read(*record.AllianceInformation, *this);
    IsAlliance = true;
    Level = -1;
    if (AllianceInfo) Name = AllianceInfo->Name;
    return;
  }
  const TLeaderboardEventPlayerInformation& player = *record.PlayerInformation;
  Read(player, *this);
  Id = player.PlayerId;
  Name = player.PlayerName;
  Title = player.PlayerTitle;
  Level = player.PlayerLevel;
}

// ---- Events

template <class Map>
static std::string KeyOf(const Map& keys, const char* role) {
  // A role that the map lacks gives an empty key, not an error.
  const auto key = keys.find(role);
  return key == keys.end() ? "" : key->second;
}

static EventLeaderboardTier Read(const TTier& record, int32_t index) {
  EventLeaderboardTier tier;
  tier.TierLocKey = record.TierLocalizedTitle;
  tier.BackgroundColor = record.BackgroundColor;
  tier.TierPriority = record.TierPriority;
  tier.TierIndex = index;
  // Bounds of 1 and 10 become 0 and 9. The reward ranges below are not shifted, since Contains
  // compares them with positions that count from 1.
  tier.LowerBound = record.LowerBound - 1;
  tier.UpperBound = record.UpperBound - 1;
  for (const TLeaderboardRewardsRange& range : record.RewardInfoMap) {
    tier.RewardInfoMap.push_back({range.InitialBound, range.FinalBound, MakeItem<GIReward>(*range.Rewards)});
  }
  return tier;
}

static EventLeaderboardLeague Read(const TLeague& record) {
  EventLeaderboardLeague league;
  league.Size = record.Size;
  league.AssetObjectId = record.AssetObject;
  league.NameLocKey = KeyOf(record.LocalizationKeyMap, "TITLE");
  league.RibbonColor = record.RibbonColor;
  // The size before the push is the new tier's index, so the first tier gets 0 and TierIndex
  // matches what FindTier expects.
  for (const TTier& tier : record.Tiers) league.Tiers.push_back(Read(tier, int32_t(league.Tiers.size())));
  return league;
}

EventLeaderboardConfig::EventLeaderboardConfig(const TLeaderboardEventConfig& record)
    : Id(record.Id),
      Name(record.Name),
      NameLocKey(KeyOf(record.LocalizationKeyMap, "TITLE")),
      DescriptionLocKey(KeyOf(record.LocalizationKeyMap, "DESCRIPTION")),
      ShortDescriptionLocKey(KeyOf(record.LocalizationKeyMap, "SHORT_DESCRIPTION")),
      TopBgColorHex(record.TopBackgroundColor),
      CenterBgColorHex(record.CenterBackgroundColor),
      BottomBgColorHex(record.BottomBackgroundColor),
      ScoreIcon(record.ScoreIcon),
      ViewSize(record.ViewSize),
      IsAllianceBased(record.AllianceBased),
      RewardScoreMap(record.RewardScoreMap.begin(), record.RewardScoreMap.end()) {
  // Nothing is sorted here, yet GetCurrentMilestone needs the lowest score first, so the records
  // must come in that order.
  for (const TMilestone& milestone : record.Milestones) {
    Milestones.push_back({milestone.MilestoneScore, KeyOf(milestone.LocalizationKeyMap, "TITLE"),
                          milestone.RewardBanner, MakeItem<GIReward>(*milestone.MilestoneReward)});
  }
  for (const TLeague& league : record.Leagues) Leagues.push_back(Read(league));
  for (const TScoreLocalization& rule : record.ScoringRulesLocalization) {
    ScoringRules.push_back({rule.LocalizationKey, rule.ScoreText});
  }
}

// A negative league becomes a huge size_t and fails the range test, so -1 gives magenta, just as a
// colour that can't be parsed does.
Engine::Color EventLeaderboardConfig::RibbonColorOf(int32_t league) const {
  const auto color =
      size_t(league) < Leagues.size() ? Engine::ParseColor(Leagues[size_t(league)].RibbonColor) : std::nullopt;
  return color.value_or(Engine::Color{1, 0, 1, 1});
}

// Counts from 0, unlike a competitor's Tier; a negative index is caught by the cast. The result
// points into this config and must not outlive it.
const EventLeaderboardTier* EventLeaderboardConfig::FindTier(int32_t tierIndex) const {
  const EventLeaderboardLeague* league = DefaultLeague();
  return league && size_t(tierIndex) < league->Tiers.size() ? &league->Tiers[size_t(tierIndex)] : nullptr;
}

// A milestone counts as reached when the score equals it: with milestones at 100 and 200, a score
// of 100 returns the second and 200 returns null.
const EventLeaderboardMilestone* EventLeaderboardConfig::GetCurrentMilestone(int32_t score) const {
  const auto next = std::ranges::find_if(
      Milestones, [score](const EventLeaderboardMilestone& milestone) { return milestone.MilestoneScore > score; });
  return next == Milestones.end() ? nullptr : &*next;
}

}  // namespace Quib
