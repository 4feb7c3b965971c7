#pragma once

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/Chapters/CampaignPartCard.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class WeekDayRequirement;

// The card of a chapter. A tap shows its acts. If the chapter depends on the day of the week, the card shows how long
// it stays open, or on which days it opens.
class ChapterCardViewModel : public CampaignPartCard<ChapterInfo> {
 public:
  PropertyBinding<std::string> Description, TimerText, Timer;
  PropertyBinding<bool> HasTimer;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void SetData(const Engine::Any& data) override;  // a ChapterInfo
  void OnShow() override;
  void OnHide() override;
  void OnClick();

 private:
  std::string DescribeChapter(const GIChapter& item, bool opensByDay) const;
  void ShowTimer(const WeekDayRequirement& days);
  void HandleClosed();

  ServerCountdown _clock{Timer, Engine::Bind<&ChapterCardViewModel::HandleClosed>(this)};
  DESCRIBED(ChapterCardViewModel)
};

}  // namespace Quib
