#include "source/Features/AllianceWars/Enlistment/AllianceWarsMapsPreviewViewModel.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsMapsPreviewViewModel, WarPanelViewModel, PreviewItems, PlayersToNextMap, ShowPlayersToNextMap,
         ProgressBarData, ContentHeight, _itemLayoutElement, _heightBoundLayoutGroup);

using Previews = std::vector<AllianceWarsWarMapPreviewData>;

static std::vector<AllianceWarMapsPreviewItemViewData> ItemsOf(
    const std::shared_ptr<AllianceWarsConfigurationData>& war, int32_t current) {
  std::vector<AllianceWarMapsPreviewItemViewData> items;
  for (const auto& preview : war->WarMapPreviews) {
    const auto index = int32_t(items.size());
    items.push_back({.WarMapPreviewData = {war, &preview},
                     .IsCurrentMap = index == current,
                     .IsBlocked = index > current,
                     .IsLower = index < current});
  }
  std::ranges::reverse(items);
  return items;
}

// The progress from the map for the current number of fighters to the next one.
static ProgressBarOnListBindingData ProgressOf(const Previews& previews, int32_t current, int32_t members) {
  if (current < 0 || size_t(current) >= previews.size()) return {};
  const auto& map = previews[size_t(current)];
  const auto next = AllianceWarsFacade::TryGetNextMap(previews, current);
  const int32_t first = map.MinEligiblePlayers, last = next ? next->MinEligiblePlayers : map.MaxEligiblePlayers;
  const float progress = first == last ? 0 : float(members - first) / float(last - first);
  return {.CurrentItemIndex = current, .CurrentItemProgress = std::clamp(progress, 0.0f, 1.0f)};
}

static int32_t MissingForNextMap(const Previews& previews, int32_t members) {  // 0: there is no larger one
  const auto next = std::ranges::find_if(previews, [&](const auto& map) { return map.MinEligiblePlayers > members; });
  return next == previews.end() ? 0 : next->MinEligiblePlayers - members;
}

void AllianceWarsMapsPreviewViewModel::OnShow() {
  The<AllianceWarsFacade>()->LoadRewardsInfo();
  WarPanelViewModel::OnShow();
}

void AllianceWarsMapsPreviewViewModel::UpdateView() {
  const auto wars = The<AllianceWarsFacade>();
  const auto event = wars->GetCurrentEventData();
  if (!event) return;
  if (!wars->HaveRewardsFailed()) wars->LoadRewardsInfo();  // after a failure each retry would show the error again
  const int32_t current = wars->GetCurrentMapPreviewIndex(), members = int32_t(event->AptPlayersList.size());
  const Previews& previews = event->Configuration->WarMapPreviews;
  PreviewItems = ItemsOf(event->Configuration, current);
  ContentHeight = HeightOf(previews.size());
  ProgressBarData = ProgressOf(previews, current, members);
  const int32_t missing = MissingForNextMap(previews, members);
  ShowPlayersToNextMap = missing > 0;
  PlayersToNextMap = std::to_string(missing);
}

float AllianceWarsMapsPreviewViewModel::HeightOf(size_t count) const {
  static constexpr size_t maxNumberHeightFit = 3;
  if (!_itemLayoutElement || !_heightBoundLayoutGroup || count == 0) return ContentHeight;
  const auto seen = float(std::min(count, maxNumberHeightFit));
  const Engine::LayoutGroup& group = *_heightBoundLayoutGroup;
  return group.Spacing.Y * (seen - 1) + group.Padding.Top + group.Padding.Bottom + _itemLayoutElement->Min.Y * seen;
}

}  // namespace Quib
