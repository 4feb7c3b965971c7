#include "source/Features/LoginCalendar/Popups/LoginCalendarPopups.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarMessages.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LoginCalendarComingSoonPopupViewModel, InitializableViewModel, OnContinueButtonPressed);
DESCRIBE(LoginCalendarExpiredPopupViewModel, ViewModel, Message, OnContinueButtonPressed);

static constexpr int32_t _layer = 1;

void LoginCalendarComingSoonPopupViewModel::OnContinueButtonPressed() {
  Morvent::UIManager::Instance().DisableLayer(_layer);
  if (The<LoginCalendarFacade>()->GetCalendars().empty()) The<BackButtonFacade>()->GoBack();
}

void LoginCalendarExpiredPopupViewModel::SetData(const Engine::Any& data) {
  _names.clear();
  AppendCalendarName(data);
}

void LoginCalendarExpiredPopupViewModel::AppendCalendarName(const Engine::Any& data) {
  const auto* calendar = data.As<LoginCalendarInfo>();
  if (!calendar) return;
  const auto title = calendar->LocalizationMapKeys.find("TITLE");
  if (title == calendar->LocalizationMapKeys.end()) {
    return QuibDebug::LogError("Cannot find title localization in calendar. EventId: '" + calendar->EventId +
                               "'| CalendarId: " + calendar->CalendarId + ".");
  }
  if (!_names.empty()) _names += ", ";
  _names += Localized(title->second);
  Message = Localized("expired_calendar_body", _names);
}

void LoginCalendarExpiredPopupViewModel::OnContinueButtonPressed() {
  Morvent::UIManager::Instance().DisableLayer(_layer);
  Morvent::MessageRouter::RaiseMessage(ExpiredCalendarPopupCloseMessage());
}

}  // namespace Quib
