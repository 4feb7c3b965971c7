#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Zaph/Achievements/ZaphAchievementRewardsItemViewModel.h"

namespace Quib {

class ZaphEventInfo;

// An achievement with what it brings on each stage, the hardest on top. One tap claims all that is due.
class ZaphAchievementCardViewModel : public CardOf<ZaphAchievementCardContext> {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  PropertyBinding<std::string> Title, Description;
  PropertyBinding<RawImageBindingSetup> Icon;
  PropertyBinding<std::string> InAnimation;  // how the card comes in, by its title
  PropertyBinding<bool> ShowLoading, ClaimAvailable, ShowCompletedTag;
  PropertyBinding<RecyclerContext> AchievementRewards;

  void OnShow() override;
  void OnHide() override;
  void ClaimAchievement();

 private:
  void HandleStatus(const std::string& eventId);
  void HandleStages(const std::shared_ptr<ZaphEventInfo>& event);
  void ShowStatus();
  void ShowLadder();
  Drops DueRewards() const;
  void ShowRewardsPopup(const Drops& rewards, bool isPredicted) const;

  std::vector<ZaphAchievementRewardsItemContext> _items;  // from the hardest stage down
  DESCRIBED(ZaphAchievementCardViewModel)
};

}  // namespace Quib
