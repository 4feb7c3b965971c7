#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct OpenZaphRndCommand : BaseDeepLinkCommand {
  explicit OpenZaphRndCommand(std::string selectedEventId) : SelectedEventId(std::move(selectedEventId)) {}
  void Run() override {
    const auto events = The<ZaphEventFacade>();
    const auto event = events->GetEventById(SelectedEventId);
    ClosePopups();
    if (event && events->GetState(*event) != EZaphEventState::Ended) {
      events->OpenZaphEvent(event);
    } else {
      events->OpenZaphHub();
    }
  }
  std::string SelectedEventId;
};
static const DeepLinkManager::Processor _link("zaphrnd", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  return std::make_shared<OpenZaphRndCommand>(url.Parameter("eventid"));
});

}  // namespace Quib
