#pragma once

#include <map>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"

namespace Quib {

class GIBaseItem;
class GICharacter;
class GIModel;

// A day of the calendar that is shown, and what it brings.
class LoginCalendarDropViewModel : public ViewModelOf<LoginCalendarDropInfo> {
 public:
  PropertyBinding<std::string> Index, FormattedAmount;
  PropertyBinding<bool> IsInfinitySymbolIndex;  // the last day of a streak, which comes again and again
  PropertyBinding<bool> IsHighlighted, IsCurrent, IsClaimed, IsCharacterPiece;
  PropertyBinding<bool> IsUnknown;                          // the catalogue lacks what the day brings
  PropertyBinding<std::shared_ptr<GICharacter>> Character;  // the character whose pieces the day brings
  PropertyBinding<std::shared_ptr<GIModel>> IconModel;      // any other reward

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnRewardClick();

 private:
  using Calendar = std::shared_ptr<LoginCalendarInfo>;

  Calendar ShownCalendar() const;  // null if there is none
  void OnCalendarInfoUpdated(const std::map<std::string, Calendar>& updatedCalendars);
  void UpdateClaimedBindings(const LoginCalendarInfo& calendar);
  bool ShowItem();  // false: the catalogue doesn't know it yet
  Engine::Routine WaitGameItemLoad();

  std::shared_ptr<GIBaseItem> _item;
  Engine::RoutineHandle _waiting;
  DESCRIBED(LoginCalendarDropViewModel)
};

}  // namespace Quib
