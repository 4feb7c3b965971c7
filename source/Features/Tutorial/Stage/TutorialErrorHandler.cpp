/*
 * Reports service errors of the tutorial group as critical, with the code that the client or the
 * server gave. A second static object hooks into the closing of the error dialog, so that a failed
 * battle doesn't block the tutorial.
 */
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"

namespace Quib {

struct TutorialErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::Tutorial> {
  static std::optional<int32_t> CodeOf(const BaseServiceError& error) {
    if (const auto* own = dynamic_cast<const ClientError*>(&error)) return int32_t(own->ErrorType);
    if (const auto* refusal = dynamic_cast<const ServerError*>(&error)) return int32_t(refusal->ServerErrorType);
    return std::nullopt;
  }
  bool CanHandle(const BaseServiceError& error) const override {
    // Tests whether there is a code, so a code of 0 passes too. Handle relies on this when it
    // dereferences the result of CodeOf.
    return ErrorHandlerOf::CanHandle(error) && CodeOf(error);
  }
  void Handle(const BaseServiceError& error) override {
    const auto* own = dynamic_cast<const ClientError*>(&error);
    // This error is dropped without a notification.
    if (own && own->ErrorType == EClientErrorType::UnhandledTutorialRequest) return;
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::CriticalError);
    message.Code = *CodeOf(error);
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<TutorialErrorHandler> _entry(9);

// If a battle can't begin, the tutorial step that waits for it is completed: otherwise it would never end.
static const ErrorNotificationViewModel::CloseStep _endStep([](const ErrorConfigData& error) {
  if (error.IsBattleError && TutorialManagerV2::StepActive()) TutorialManagerV2::CompleteAllSubsteps();
});

}  // namespace Quib
