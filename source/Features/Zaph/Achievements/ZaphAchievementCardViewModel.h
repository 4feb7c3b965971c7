#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Zaph/Achievements/ZaphAchievementRewardsItemViewModel.h"

namespace Quib {

class ZaphEventInfo;

// An achievement with its reward on each stage, the hardest stage on top. One tap claims all rewards that are due.
class ZaphAchievementCardViewModel : public CardOf<ZaphAchievementCardContext> {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  PropertyBinding<std::string> Title, Description;
  PropertyBinding<RawImageBindingSetup> Icon;
  // The trigger of the card's entrance, which depends on the length of the title's key.
  PropertyBinding<std::string> InAnimation;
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
