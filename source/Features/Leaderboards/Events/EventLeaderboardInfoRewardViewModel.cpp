#include "source/Features/Leaderboards/Events/EventLeaderboardInfoRewardViewModel.h"

#include "engine/ui/Layout.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EventLeaderboardInfoRewardViewModel, InitializableViewModel, IsTierOnly, IsHighlightedBinding,
         HasCompetitorEntry, HasBoundScore, TierName, RewardRank, RewardRangeBoundScore, AllianceName, AllianceScore,
         TierColor, RewardDrops, LeaderboardPosition, FlagSourceAndPaletteIds, RewardMinHeight, TierMinHeight);
DESCRIBE(EventLeaderboardRewardCentralizerComponent, ScrollRectItemCentralizer);

using Self = EventLeaderboardInfoRewardViewModel;

// ---- EventLeaderboardInfoRewardContext

bool EventLeaderboardInfoRewardContext::HighlightReward() const {
  const EventLeaderboardCompetitor& player = Event->Competitor;
  return !IsTierOnly() && player.Tier == Tier().TierPriority && Reward().Contains(player.Position);
}
int32_t EventLeaderboardInfoRewardContext::TopIndividualPlacement() const {
  if (IsTierOnly()) return 0;
  const auto& [first, last] = std::pair(Reward().InitialBound, Reward().FinalBound);
  return first == last && first >= 1 && first <= 3 ? first : 0;
}

// ---- The line

void EventLeaderboardInfoRewardViewModel::Initialize() { _layoutElement = Owner().Find<Engine::LayoutElement>(); }

void EventLeaderboardInfoRewardViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  ClearBindings();
  if (!_data) return;
  IsTierOnly = _data->IsTierOnly();
  if (_layoutElement) _layoutElement->Min.Y = float(_data->IsTierOnly() ? TierMinHeight : RewardMinHeight);
  _data->IsTierOnly() ? ShowHead() : ShowReward();
}

void EventLeaderboardInfoRewardViewModel::ShowHead() {
  const EventLeaderboardTier& tier = _data->Tier();
  TierName = Localized(tier.TierLocKey, tier.TierPriority);
  if (const auto color = Engine::ParseColor(tier.BackgroundColor)) TierColor = *color;
}

void EventLeaderboardInfoRewardViewModel::ShowReward() {
  RewardRank = Localized("leaderboard_panel_rank", EventLeaderboardFacade::GetFormattedRankRange(_data->Reward()));
  RewardDrops = RewardHelper::GetRewardInfoItems(*_data->Reward().Rewards);
  IsHighlightedBinding = _data->HighlightReward();
  LeaderboardPosition = _data->TopIndividualPlacement() - 1;
  ShowBoundScore();
}

void EventLeaderboardInfoRewardViewModel::OnShow() {
  ViewModelOf::OnShow();
  const auto events = The<EventLeaderboardFacade>();
  events->OnRangeBoundScoresUpdated.Add(Engine::Bind<&Self::ShowBoundScore>(this));
  events->OnCompetitorsUpdated.Add(Engine::Bind<&Self::HandleCompetitors>(this));
  RequestHolder();
}
void EventLeaderboardInfoRewardViewModel::OnHide() {
  const auto events = The<EventLeaderboardFacade>();
  events->OnRangeBoundScoresUpdated.Remove(Engine::Bind<&Self::ShowBoundScore>(this));
  events->OnCompetitorsUpdated.Remove(Engine::Bind<&Self::HandleCompetitors>(this));
  ViewModelOf::OnHide();
}

void EventLeaderboardInfoRewardViewModel::ShowBoundScore() {
  const int32_t score = _data && !_data->IsTierOnly() ? _data->GetRangeBoundScore() : 0;
  HasBoundScore = score != 0;
  RewardRangeBoundScore = score == 0 ? "" : StringUtils::ToUnitPresentationCommaOnly(score);
}

// ---- The competitor at the place

// The lines of the first three places need the same tier. Only the first request is sent, and all three use its
// response.
void EventLeaderboardInfoRewardViewModel::RequestHolder() {
  if (!_data || _data->TopIndividualPlacement() == 0) return;
  if (_data->Event->FindStanding(_data->TierIndex)) return ShowHolder();
  The<EventLeaderboardFacade>()->GetLeaderboardTierCompetitors(_data->Event->InstanceId, _data->TierIndex,
                                                               _data->HighlightReward(), {});
}

void EventLeaderboardInfoRewardViewModel::ShowHolder() {
  const int32_t place = _data ? _data->TopIndividualPlacement() : 0;
  const auto* standing = place > 0 ? _data->Event->FindStanding(_data->TierIndex) : nullptr;
  if (!standing || !The<AllianceFacade>()->IsPlayerInAlliance()) return;
  const auto holder = std::ranges::find(*standing, place, &EventLeaderboardCompetitor::Position);
  if (holder == standing->end() || !holder->AllianceInfo) return;
  HasCompetitorEntry = true;
  AllianceName = holder->AllianceInfo->FormattedName();
  AllianceScore = StringUtils::ToUnitPresentationCommaOnly(holder->Score);
  FlagSourceAndPaletteIds = holder->AllianceInfo->FlagAssetIds;
}

}  // namespace Quib
