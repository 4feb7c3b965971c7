#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The alliance's screens show these failures themselves.
struct AllianceAndChatErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::Alliance, EServiceErrorGroup::Chat,
                                                    EServiceErrorGroup::AllianceRequestToJoin> {
  void Handle(const ServerError& error) override {
    const auto alliances = The<AllianceFacade>();
    // After the player has left the alliance, the chat refuses requests that are still pending. That needs no message.
    if (error.Service == EServiceErrorGroup::Chat && alliances && !alliances->IsPlayerInAlliance()) return;
    Morvent::MessageRouter::RaiseMessage(AllianceErrorNotificationMessage{.TECustomErrorType = error.ServerErrorType});
  }
};
static const ServiceErrorNotifier::Entry<AllianceAndChatErrorHandler> _entry(5);

void ShowAllianceError(const AllianceErrorNotificationMessage& error) {
  const auto alliances = The<AllianceFacade>();
  alliances->ClientErrorType = error.EClientErrorType;
  alliances->CustomErrorType = error.TECustomErrorType;
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_ERROR);
}

static const ErrorNotificationViewModel::CloseTarget _toAlliance(ECloseOperation::ReturnToAllianceHub, [] {
  Morvent::UIManager::Instance().DisableLayer(1);
  if (auto alliance = The<AllianceFacade>()) alliance->OpenAllianceUI();
});

}  // namespace Quib
