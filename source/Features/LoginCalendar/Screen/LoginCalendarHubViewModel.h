#pragma once

#include <map>
#include <optional>

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GIBaseItem;
class LoginCalendarChasePrizeViewModel;
class LoginCalendarFacade;
struct ExpiredCalendarPopupCloseMessage;
struct PurchasingServiceInitializedMessage;

// The screen of the calendars: a tab for each, and the days of the selected one. Its context may be the id of an event,
// whose calendar is shown first. When the player selects another calendar, the tabs change at once, the rest of the
// screen once the old calendar has faded away.
class LoginCalendarHubViewModel : public InitializableViewModel {
 public:
  using Calendar = std::shared_ptr<LoginCalendarInfo>;
  using Calendars = std::vector<Calendar>;

  PropertyBinding<Calendars> CalendarInfos;
  PropertyBinding<int32_t> CalendarTabCentralizedIndex;
  PropertyBinding<bool> HasCalendars, ShowNoCalendarsScreen;

  // ---- The calendar that is shown
  PropertyBinding<std::string> CalendarTitle, Description, RibbonText;  // keys
  PropertyBinding<std::string> DurationText, NumberOfDaysInCalendar;
  PropertyBinding<std::string> ClaimedRewardText;  // says when the next reward comes, or when the calendar ends
  PropertyBinding<bool> ShowDuration, IsCurrentPrizeClaimed, IsCompleted;
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<Engine::Vector2> DropCellSize, CalendarGridSize;
  PropertyBinding<RecyclerContext> DropsGridContext;  // its days
  PropertyBinding<bool> IsStreak, IsStreakActive, ShowStreakDescription;
  PropertyBinding<int32_t> StreakCounter;
  PropertyBinding<bool> ShowBuyButton, PurchaseIsTransaction, ConversionPriceIsMaterial;
  PropertyBinding<std::string> CalendarTransactionPrice, CalendarConversionPrice;
  PropertyBinding<std::shared_ptr<GIBaseItem>> CalendarConversionCostIcon;
  PropertyBinding<bool> TriggerCalendarChanged, TriggerClaim;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override;  // called when a link names another calendar
  void OnShow() override;
  void OnHide() override;
  void Claim();
  void BuyCalendar();
  void OnFindButtonClicked();

  // ---- Called by the screen's animations
  void OnEnterInAnimation();            // the old calendar is out of sight
  void OnExitClaimAnimation();          // the player has seen the reward
  void OnStreakBadgeAnimationFinish();  // the badge is lit

  // ---- For the parts of the screen
  const Calendar& SelectedCalendar() const { return _selected; }  // the calendar that is shown; null if there is none
  // Whether this is the calendar that is shown, or during a transition the next one.
  bool IsSelected(const LoginCalendarInfo& loginCalendarInfo) const;

 private:
  using Changes = std::map<std::string, Calendar>;

  void UpdateCalendarsTabs();
  void UpdateSelectedCalendar(bool isPreviousCalendarExpired);
  void SelectCalendar(const Calendar& calendar);
  void Reselect();

  void HandleUpdates(const Changes& changed);
  void HandleRemoved();
  void HandleExpired();
  void HandleNextReward();
  void HandleExpiredPopup(const ExpiredCalendarPopupCloseMessage&) { UpdateSelectedCalendar(true); }
  void HandleStore(const PurchasingServiceInitializedMessage&) { SetCalendarPrice(); }

  void UpdateCalendarDetails();
  void UpdateDrops();
  void UpdateStreakBadge();
  void SetClaimedRewardMessage();
  void UpdateBuyCalendarButton();
  void SetCalendarPrice();
  void AfterClaim();

  Engine::Ref<LoginCalendarFacade> _calendars;
  Engine::Ref<LoginCalendarChasePrizeViewModel> _chasePrize;
  Engine::Vector2 _shortGridSize{1, 1}, _longGridSize{1, 1}, _shortCellSize{1, 1}, _longCellSize{1, 1};
  Engine::Color _resettableRibbonColor{1, 0.17f, 0.05f, 1}, _notResettableRibbonColor{0.086f, 0.8f, 0.47f, 1};

  Calendar _selected, _next;  // _next: the calendar that the transition will show; null if there is none
  bool _isTransitionAnimationDone = true;
  std::string _targetEventId;       // "" if there is none
  std::string _justBoughtEventKey;  // "" if there is none
  bool _isClaiming = false;         // until the claim's animations have ended
  bool _finishedClaimAnimation = false, _finishedStreakBadgeAnimation = false;
  ServerCountdown _duration{DurationText, {}, "timer"};
  std::optional<ServerCountdown> _nextReward;  // created again for each calendar, because the phrase differs
  DESCRIBED(LoginCalendarHubViewModel)
};

}  // namespace Quib
