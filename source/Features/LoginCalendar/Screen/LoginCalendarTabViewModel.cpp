#include "source/Features/LoginCalendar/Screen/LoginCalendarTabViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/Screen/LoginCalendarHubViewModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = LoginCalendarTabViewModel;

DESCRIBE(LoginCalendarTabViewModel, InitializableViewModel, CalendarTitle, Character, Icon, CharacterRarity,
         RibbonColor, IsCharacterChasePrize, ShowCharacterRibbon, IsSelected, IsCompleted, IsOnSale, HasClaimableReward,
         OnSelect, _ribbonColors);

void LoginCalendarTabViewModel::Initialize() {
  _calendars = The<LoginCalendarFacade>();
  _calendars->OnCalendarSelected().Add(Engine::Bind<&Self::OnCalendarSelect>(this));
  _calendars->OnCalendarUnselected().Add(Engine::Bind<&Self::OnCalendarUnselect>(this));
  _calendars->OnCalendarInfoUpdated().Add(Engine::Bind<&Self::OnCalendarInfoUpdated>(this));
}

void LoginCalendarTabViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  UpdateStaticBindings();
  UpdateDynamicBindings();
}

void LoginCalendarTabViewModel::OnSelect() {
  if (_data) _calendars->SelectCalendar(_data->EventKey);
}

void LoginCalendarTabViewModel::OnCalendarSelect(const Calendar& calendarInfo) {
  IsSelected = _data && calendarInfo->EventKey == _data->EventKey;
}
void LoginCalendarTabViewModel::OnCalendarInfoUpdated(const std::map<std::string, Calendar>& modifiedCalendars) {
  if (_data && modifiedCalendars.contains(_data->EventKey)) UpdateDynamicBindings();
}

void LoginCalendarTabViewModel::UpdateStaticBindings() {
  const auto title = _data->LocalizationMapKeys.find("TITLE");
  if (title != _data->LocalizationMapKeys.end()) CalendarTitle = title->second;
  IsCharacterChasePrize = _data->CalendarPrizeType != ELoginCalendarPrizeType::PrizeImage;
  Icon = IsCharacterChasePrize ? "" : _data->ChasePriceIconUrl;
  Character = nullptr;
  if (IsCharacterChasePrize) ShowCharacter();
}

void LoginCalendarTabViewModel::ShowCharacter() {
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(_data->CharacterId);
  if (!character) {
    return QuibDebug::LogError("giCharacter == null! _calendarInfo.CharacterId = " + _data->CharacterId);
  }
  Character = character;
  RibbonColor = _ribbonColors.at(std::min(size_t(character->Rarity()), _ribbonColors.size() - 1));
  CharacterRarity = Localized("calendar_rarity_" + Engine::ToLower(Engine::EnumName(character->Rarity())));
}

void LoginCalendarTabViewModel::UpdateDynamicBindings() {
  const auto hub = Owner().FindAbove<LoginCalendarHubViewModel>();
  IsSelected = hub && hub->IsSelected(*_data);
  IsOnSale = _data->IsOnSale;
  IsCompleted = _data->IsCompleted();
  ShowCharacterRibbon = !IsCompleted && IsCharacterChasePrize;
  HasClaimableReward = !_data->IsOnSale && !_data->IsCurrentPrizeClaimed(The<GlobalTimeFacade>()->ServerTime());
}

}  // namespace Quib
