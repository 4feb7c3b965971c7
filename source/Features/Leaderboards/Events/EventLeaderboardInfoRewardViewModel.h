#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"

namespace Engine {
struct LayoutElement;
}

namespace Quib {

class RewardInfoItem;

// A line in the list of an event's rewards: the header of a tier, or the reward for some of its places.
struct EventLeaderboardInfoRewardContext {
  std::shared_ptr<EventLeaderboardInfo> Event;
  int32_t TierIndex = 0;
  int32_t RewardRangeIndex = -1;  // the range's index within the tier; -1: this line is the tier's head

  bool IsTierOnly() const { return RewardRangeIndex < 0; }
  const EventLeaderboardTier& Tier() const { return *Event->Config->FindTier(TierIndex); }
  const EventLeaderboardRewardRange& Reward() const { return Tier().RewardInfoMap.at(size_t(RewardRangeIndex)); }
  bool HighlightReward() const;            // the player has one of these places
  int32_t TopIndividualPlacement() const;  // 1 to 3 if the range is that place alone, else 0
  int32_t GetRangeBoundScore() const { return Event->GetRangeBoundScore(TierIndex, RewardRangeIndex); }  // 0 if unknown
};

// Shows such a line; for the first three places also who holds them.
class EventLeaderboardInfoRewardViewModel : public ViewModelOf<EventLeaderboardInfoRewardContext> {
 public:
  PropertyBinding<bool> IsTierOnly, IsHighlightedBinding, HasCompetitorEntry, HasBoundScore;
  PropertyBinding<std::string> TierName, RewardRank, RewardRangeBoundScore, AllianceName, AllianceScore;
  PropertyBinding<Engine::Color> TierColor;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> RewardDrops;
  PropertyBinding<int32_t> LeaderboardPosition;  // from 0; -1: of several places
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteIds;

  int32_t RewardMinHeight = 192, TierMinHeight = 42;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowHead();
  void ShowReward();
  void ShowBoundScore();
  void RequestHolder();
  void HandleCompetitors(const EventLeaderboardInfo::Competitors&) { ShowHolder(); }
  void ShowHolder();

  Engine::Ref<Engine::LayoutElement> _layoutElement;
  DESCRIBED(EventLeaderboardInfoRewardViewModel)
};

// Scrolls the list to the line with the player's own place.
class EventLeaderboardRewardCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<EventLeaderboardInfoRewardViewModel> {
 protected:
  bool Evaluate(const EventLeaderboardInfoRewardViewModel& item) const override { return item.IsHighlightedBinding; }
  DESCRIBED(EventLeaderboardRewardCentralizerComponent)
};

}  // namespace Quib
