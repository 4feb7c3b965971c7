#pragma once

#include <map>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"

namespace Quib {

class GICharacter;
class LoginCalendarFacade;

// The tab of a calendar: its main prize, and whether a reward waits there.
class LoginCalendarTabViewModel : public ViewModelOf<LoginCalendarInfo> {
 public:
  PropertyBinding<std::string> CalendarTitle;  // a key
  PropertyBinding<std::shared_ptr<GICharacter>> Character;
  PropertyBinding<std::string> Icon;  // the address of the prize's picture, where it isn't a character
  PropertyBinding<std::string> CharacterRarity;
  PropertyBinding<Engine::Color> RibbonColor;  // by the character's rarity
  PropertyBinding<bool> IsCharacterChasePrize, ShowCharacterRibbon;
  PropertyBinding<bool> IsSelected, IsCompleted, IsOnSale, HasClaimableReward;

  void Initialize() override;
  void OnShow() override;
  void OnSelect();

 private:
  using Calendar = std::shared_ptr<LoginCalendarInfo>;

  void OnCalendarSelect(const Calendar& calendarInfo);
  void OnCalendarUnselect() { IsSelected = false; }
  void OnCalendarInfoUpdated(const std::map<std::string, Calendar>& modifiedCalendars);
  void UpdateStaticBindings();
  void UpdateDynamicBindings();
  void ShowCharacter();

  Engine::Ref<LoginCalendarFacade> _calendars;
  // By rarity, from common on; the last one serves for all higher ones.
  std::vector<Engine::Color> _ribbonColors{Engine::Color()};
  DESCRIBED(LoginCalendarTabViewModel)
};

}  // namespace Quib
