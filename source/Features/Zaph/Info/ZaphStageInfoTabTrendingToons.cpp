#include "source/Features/Zaph/Info/ZaphStageInfoTabTrendingToons.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphStageInfoTabTrendingToons, ZaphStageInfoTab, ShowLoadingRunner, ShowTrendingToons, About,
         TrendingToonsList);

void ZaphStageInfoTabTrendingToons::ShowStage(const Stage& stage) {
  const auto popup = _tabController.As<ZaphStageInfoPopupViewModel>();
  _previousTab = popup ? Engine::EnumName(popup->GetLastTab()) : "";
  const std::string& recommended = stage->RecommendedCharacterDescription;
  About = recommended.empty() ? "zaph_info_toons_about" : recommended;
  if (stage == _stage) {
    ShowTrendingToons = !TrendingToonsList->empty();
    TrendingToonsList.ForceBindingNotification();
    return Track();
  }
  ShowTrendingToons = false;
  ShowLoadingRunner = true;
  const auto showToons = [this, stage](const ZaphEventFacade::Service::ToonsByStage& toons) {
    ShowLoadingRunner = false;
    const auto found = toons.find(stage->StageId);
    if (found == toons.end()) return;  // _stage isn't set, so they are requested again when the tab opens the next time
    _stage = stage;
    ApplyToons(found->second);
  };
  The<ZaphEventFacade>()->GetTrendingToons(stage->RelatedEvent->shared_from_this(),
                                           _latestResponse.MakeCallback(showToons));
}

void ZaphStageInfoTabTrendingToons::OnTabUnselected() {
  _latestResponse.Forget();
  ShowLoadingRunner = false;
}

void ZaphStageInfoTabTrendingToons::ApplyToons(const Ids& toons) {
  _toons = toons;
  std::vector<ZaphToonTazoContext> discs;
  for (const std::string& id : toons) {
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(id);
    if (character && !character->IsUncollectableForPlayer()) discs.emplace_back(character, true, true);
  }
  ShowTrendingToons = !discs.empty();
  TrendingToonsList = std::move(discs);
  Track();
}

void ZaphStageInfoTabTrendingToons::Track() const {
  AnalyticsManager::TrackZaphAllianceTrendingToonsPopup(_previousTab, _toons);
}

}  // namespace Quib
