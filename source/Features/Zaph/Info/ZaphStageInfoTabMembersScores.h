#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"
#include "source/Features/Zaph/ZaphStageMemberScore.h"

namespace Quib {

class AlliancePlayer;

struct ZaphStageMemberScoreItemContext {
  ZaphStageMemberScore StageMemberScore;
  std::string ScoreIconUrl;
  std::shared_ptr<Quib::AlliancePlayer> AlliancePlayer;
};

// The scores of the alliance's members on the stage, the best first.
class ZaphStageInfoTabMembersScores : public ZaphStageInfoTab {
 public:
  PropertyBinding<bool> ShowLoadingRunner, ShowMembersScores, ShowNoMemberScoresText;
  PropertyBinding<RecyclerContext> MemberScoreItemsList;

  int32_t GetTabId() const override { return int32_t(EZaphStageInfoPopupTab::Members); }
  void OnTabUnselected() override;

 protected:
  void ShowStage(const Stage& stage) override;

 private:
  void ShowScores(const std::vector<ZaphStageMemberScore>& scores, const std::string& scoreIcon);

  LatestResponse _scores;
  DESCRIBED(ZaphStageInfoTabMembersScores)
};

}  // namespace Quib
