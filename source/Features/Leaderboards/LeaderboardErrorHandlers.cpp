#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

struct LeaderboardsErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::Leaderboard> {
  void Handle(const ServerError& error) override {
    QuibDebug::LogWarningFormat("[Leaderboard Error]: {0}", Engine::EnumName(error.ServerErrorType));
    constexpr auto claimed = Client::TECustomErrorType::ERROR_LEADERBOARDS_PROMOTION_REWARDS_ALREADY_CLAIMED;
    if (error.ServerErrorType == claimed) return;
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::AmendableError, error.Message);
    message.Code = int32_t(error.ServerErrorType);
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<LeaderboardsErrorHandler> _leaderboards(6);

struct EventLeadeboardErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::EventLeaderboard> {
  void Handle(const BaseServiceError& error) override {
    SendErrorMessage(NotificationOf(error, EErrorBehaviour::CriticalError, "Event Leaderboard Error"));
  }
};
static const ServiceErrorNotifier::Entry<EventLeadeboardErrorHandler> _eventLeaderboards(16);

}  // namespace Quib
