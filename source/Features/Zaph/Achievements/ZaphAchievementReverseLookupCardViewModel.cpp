/*
 * Fills a card with an achievement's title, description and ribbon picture while it is shown, and
 * opens the achievement's event on a tap. OnShow stores the path of the picture that it asks for,
 * and OnHide uses that path to clear the request.
 */
#include "source/Features/Zaph/Achievements/ZaphAchievementReverseLookupCardViewModel.h"

#include "source/Battle/Score/BattleAchievements.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphAchievementReverseLookupCardViewModel, InitializableViewModel, Title, Description, Icon, OnClickGo);

void ZaphAchievementReverseLookupCardViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data || !_data->BattleAchievement || !_data->ZaphEventInfo) return;
  const Battle::IBattleAchievement& achievement = *_data->BattleAchievement;
  Title = achievement.TitleKey();
  Description = ZaphEventFacade::GetFormattedAchievementDescription(achievement);
  _iconPath = achievement.RibbonImage();
  DownloadableAssetHelper::DownloadAndFillRawImage(_iconPath, this, Icon);
}

void ZaphAchievementReverseLookupCardViewModel::OnHide() {
  // The exchange hands over the old path and leaves "" behind, so a card that is later shown
  // without data doesn't keep the path of an earlier picture.
  DownloadableAssetHelper::ClearHandle(std::exchange(_iconPath, ""), this);
  ViewModelOf::OnHide();
}

void ZaphAchievementReverseLookupCardViewModel::OnClickGo() {
  if (!_data || !_data->ZaphEventInfo) return;
  const auto& event = _data->ZaphEventInfo;
  const auto facade = The<ZaphEventFacade>();
  // One beaten stage is enough for OpenZaphEventOnAchievement. With none, or with no stages at
  // all, the tap goes to OpenZaphEvent.
  const bool hasBeaten = std::ranges::any_of(event->Stages, [](const auto& stage) { return stage->IsBeaten(); });
  hasBeaten ? facade->OpenZaphEventOnAchievement(event) : facade->OpenZaphEvent(event);
}

}  // namespace Quib
