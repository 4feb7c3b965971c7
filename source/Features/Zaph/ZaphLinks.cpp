#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

struct OpenZaphRndCommand : BaseDeepLinkCommand {
  explicit OpenZaphRndCommand(std::string selectedEventId) : SelectedEventId(std::move(selectedEventId)) {}
  void Run() override {
    auto events = The<ZaphEventFacade>();
    if (SelectedEventId.empty()) {
      events->OpenZaphHub();
    } else {
      events->OpenZaphEvent(SelectedEventId);
    }
  }
  std::string SelectedEventId;
};
static const DeepLinkManager::Processor _link("zaphrnd", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  return std::make_shared<OpenZaphRndCommand>(url.Parameter("eventid"));
});

}  // namespace Quib
