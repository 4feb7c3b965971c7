#include "engine/core/Text.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

struct OpenLoginCalendarCommand : BaseDeepLinkCommand {
  explicit OpenLoginCalendarCommand(std::string calendarId) : CalendarId(std::move(calendarId)) {}
  void Run() override {
    auto calendars = The<LoginCalendarFacade>();
    if (calendars) calendars->ClearAndEnqueueLoginCalendarCommand(CalendarId);
  }
  std::string CalendarId;
};
static const DeepLinkManager::Processor _link("calendar", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  return std::make_shared<OpenLoginCalendarCommand>(Engine::ToLower(url.Parameter("event_id")));
});

}  // namespace Quib
