#include "engine/core/Text.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarQueueCommand.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// A calendar that isn't known yet may still open later, once the player is at home.
struct OpenLoginCalendarCommand : SetUiStatesCommand {
  explicit OpenLoginCalendarCommand(const std::string& eventId)
      : SetUiStatesCommand(UIStateConstants::LOGIN_CALENDAR, eventId.empty() ? Engine::Any() : Engine::Any(eventId)),
        EventId(eventId) {}
  void Run() override {
    const auto calendars = The<LoginCalendarFacade>();
    if (!calendars) return;
    if (!calendars->HasCalendarOf(EventId)) return calendars->ClearAndEnqueueLoginCalendarCommand(EventId);
    The<QueueService>()->RemoveAllCommandsOfType<LoginCalendarQueueCommand>();  // otherwise they open again at home
    SetUiStatesCommand::Run();
  }
  std::string EventId;
};
static const DeepLinkManager::Processor _link("calendar", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  return std::make_shared<OpenLoginCalendarCommand>(Engine::ToLower(url.Parameter("event_id")));
});

}  // namespace Quib
