#include "source/Features/Campaign/Chapters/ChapterCardViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignRequirements.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/Chapters/ChapterDays.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

DESCRIBE(ChapterCardViewModel, BaseCampaignCardViewModel, Description, HasTimer, TimerText, Timer, NotificationBadge,
         OnClick);

void ChapterCardViewModel::SetData(const Engine::Any& data) {
  _clock.Clear();
  _data = WithCampaign(data.TryShare<ChapterInfo>());
}
void ChapterCardViewModel::OnClick() {
  if (_data) The<CampaignBattleModeFacade>()->SelectChapter(_data);
}

void ChapterCardViewModel::OnShow() {
  BaseCampaignCardViewModel::OnShow();
  const auto item = _data ? _data->GameItem() : nullptr;
  if (!item) return;
  auto& badges = NotificationBadgeManager::Instance();
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      IsLocked() ? 0 : badges.GetNotificationValue<ChapterNotificationBadgeNode>(_data->ChapterId()));
  const auto days = ChapterDays::Of(*item);
  Description = DescribeChapter(*item, days != nullptr);
  HasTimer = days != nullptr;
  if (days) ShowTimer(*days);
}

std::string ChapterCardViewModel::DescribeChapter(const GIChapter& item, bool opensByDay) const {
  if (opensByDay && _data->ChallengeRemainingCompletions < 1) return "campaign_daily_challenges_no_attemps_available";
  return IsLocked() && !opensByDay ? CampaignTexts::LockDescription(item, _data->Status)
                                   : CampaignTexts::DescriptionKey(item);
}

void ChapterCardViewModel::ShowTimer(const WeekDayRequirement& days) {
  TimerText = Localized(Unlocked ? "chapter_ends_in" : "chapter_opens_in");
  if (Unlocked) {
    _clock.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t(days.RemainingTimeToChange()) * 1000);
  } else {
    _clock.Clear();
    Timer = ChapterDays::Write(days);
  }
}

// Closes the card at once; the server's update follows a little later.
void ChapterCardViewModel::HandleClosed() {
  Unlocked = false;
  if (const auto days = _data ? ChapterDays::Of(*_data->GameItem()) : nullptr) ShowTimer(*days);
}

void ChapterCardViewModel::OnHide() {
  _clock.Clear();
  BaseCampaignCardViewModel::OnHide();
}

}  // namespace Quib
