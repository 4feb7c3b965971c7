#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/IBattleLog.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Client::TECustomErrorType;

// The server has replayed a battle and got another result.
struct InvalidBattleErrorHandler : ErrorHandlerOf<InvalidBattleError> {
  void Handle(const InvalidBattleError& error) override {
    if (auto endOfMatch = The<EndMatchFacade>()) endOfMatch->ResetIsOnEndMatch();
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::RaidInvalidBattleDetected, error.Message);
    message.Code = int32_t(error.ServerErrorType);
    SendErrorMessage(message);
    auto log = The<IBattleLog>();
    if (log && error.EndedBattleInstance) log->LogBattle(error.EndedBattleInstance, true, log->CurrentEndingBattleID);
  }
};
static const ServiceErrorNotifier::Entry<InvalidBattleErrorHandler> _invalidBattle(2);

// Shows that the player can't fight this battle, or is in none. If the end of a battle was sent twice, shows nothing.
struct DefaultBattleErrorHandler : ErrorHandlerOf<ServerError> {
  bool CanHandle(const BaseServiceError& error) const override {
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    return refusal && (refusal->ServerErrorType == TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE ||
                       refusal->ServerErrorType == TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST);
  }
  void Handle(const ServerError& error) override {
    if (error.ServerErrorType != TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE) return;
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::BattleInvalidPlayerState);
    message.Severity = EErrorSeverity::Info;
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<DefaultBattleErrorHandler> _battle(23);  // after all modes' own

struct RetryBattleErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::RetryBattle> {
  void Handle(const ServerError& error) override {
    // A player who has given up the battle and is home needs no message that the server no longer knows it.
    const auto game = The<QuibStateManager>();
    const bool isHome = game && !game->IsLoadingState();
    if (isHome && error.ServerErrorType == TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE) return;
    bool canResume = error.ServerErrorType != TECustomErrorType::ERROR_RETRY_BATTLE_CANNOT_RESUME;
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::RetryBattleError);
    message.Title = canResume ? std::to_string(error.ErrorCode) : "retry_battle_popup_error_title";
    message.Message = canResume ? Engine::EnumName(error.ServerErrorType) : "retry_battle_popup_error_text";
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<RetryBattleErrorHandler> _retry(22);

}  // namespace Quib
