#include "source/Features/Zaph/Info/ZaphStageInfoTabMembersScores.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphStageInfoTabMembersScores, ZaphStageInfoTab, ShowLoadingRunner, ShowMembersScores, ShowNoMemberScoresText,
         MemberScoreItemsList);

void ZaphStageInfoTabMembersScores::ShowStage(const Stage& stage) {
  ShowMembersScores = ShowNoMemberScoresText = false;
  ShowLoadingRunner = true;
  const auto event = stage->RelatedEvent->shared_from_this();
  The<ZaphEventFacade>()->GetMembersScores(
      event, stage,
      _scores.MakeCallback([this, icon = event->ScorePointsIconPath](const ZaphEventFacade::Scores& scores) {
        ShowScores(scores, icon);
      }));
}

void ZaphStageInfoTabMembersScores::OnTabUnselected() {
  _scores.Forget();
  ShowLoadingRunner = false;
}

// Players who have left the alliance aren't shown, but the others keep their positions.
void ZaphStageInfoTabMembersScores::ShowScores(const std::vector<ZaphStageMemberScore>& scores,
                                               const std::string& scoreIcon) {
  std::vector<ZaphStageMemberScoreItemContext> items;
  for (const ZaphStageMemberScore& score : scores) {
    const auto member = The<AllianceFacade>()->FindPlayerInAlliance(score.PlayerId);
    if (member && score.HighestScore > 0) items.push_back({score, scoreIcon, member});
  }
  ShowLoadingRunner = false;
  ShowMembersScores = !scores.empty();
  ShowNoMemberScoresText = items.empty();
  MemberScoreItemsList = RecyclerContext{.Elements = std::move(items)};
}

}  // namespace Quib
