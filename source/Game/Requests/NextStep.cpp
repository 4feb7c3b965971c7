#include "source/Game/Requests/NextStep.h"

#include "client/Request.h"
#include "protocol/endpoints/player.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

EFailure KindOf(const Client::ErrorResponse& error) {
  if (error.Code == 401) return EFailure::Login;
  if (error.Code == Client::ErrorResponse::NoResponse) return EFailure::Timeout;
  if (!error.IsRefusal()) return error.HasNoResponse() ? EFailure::Network : EFailure::None;

  using enum Client::TECustomErrorType;
  const Client::TECustomErrorType reason = error.customError->Type;
  const auto config = BaseServiceErrorHandler::ConfigFor(reason, DefaultErrorType::NONE);
  const auto then = config ? config->CloseOperation : ECloseOperation::Nothing;
  const bool isInBackground = then == ECloseOperation::RetryInBackground;
  if (isInBackground && reason == ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH) return EFailure::ListModels;
  if (isInBackground || then == ECloseOperation::Retry) return EFailure::Configured;
  static const std::map<Client::TECustomErrorType, EFailure> others{
      {ERROR_DATA_MODEL_VERSION_MISMATCH, EFailure::DataModel},
      {ERROR_INVALID_ACCESS_TOKEN, EFailure::Login},
      {ERROR_EXPIRED_ACCESS_TOKEN, EFailure::Login},
      {ERROR_AUTHENTICATION_UNAUTHORIZED, EFailure::Login},
      {ERROR_MISMATCH_CONFIG_VERSION, EFailure::ConfigVersion},
      {ERROR_FILTER_ITEMS_PERSISTENCE, EFailure::FilterRestriction},
      {ERROR_CLIENT_MAINTENANCE_MODE, EFailure::Maintenance},
  };
  const auto known = others.find(reason);
  return known == others.end() ? EFailure::None : known->second;
}

bool IsLogin(const Client::Request& request) {
  return !dynamic_cast<const Client::IAuthenticatedDataRequest*>(&request) ||
         dynamic_cast<const Client::ExternalLogin*>(&request);
}

RetryLimits LimitsOf(EFailure failure) {
  switch (failure) {
    case EFailure::Configured:
      return {.MaxWaitTime = 5};  // a battle's result may wait for this response
    case EFailure::ListModels:
      return {.MaxRetry = 6, .MaxWaitTime = 3};
    case EFailure::Timeout:
      return {.MaxRetry = 2, .MaxWaitTime = 5};  // a battle's result is resent more often
    case EFailure::ConfigVersion:
      return {.MaxRetry = 100, .MaxWaitTime = 30};  // the machines may agree at any moment
    default:
      return {};
  }
}

ENextStep NextStep(EFailure failure, const Client::Request& request, bool isConnectionLost) {
  using enum ENextStep;
  const UndecidedBattle& battle = UndecidedBattle::Instance();
  const bool isRetryUseless = FailingCalls::Instance().IsRetryUseless(request);
  const bool isBattleCritical = request.Rules.IsBattleCritical;
  switch (failure) {
    case EFailure::None:
      return Fail;
    case EFailure::DataModel:
      return Retry;
    case EFailure::Login:
      return IsLogin(request) ? Fail : Retry;  // a login can't wait for another login
    case EFailure::Maintenance:
      // Only the result of a battle is resent, and a login that it waits for. Other failures aren't shown during a
      // battle, because closing their message restarts the game.
      if (battle.IsResultPending() && (isBattleCritical || IsLogin(request))) return Retry;
      return battle.IsFighting() ? FailQuietly : Fail;
    case EFailure::Configured:
    case EFailure::ListModels:
      if (isBattleCritical) return CountAsUnanswered;
      break;
    case EFailure::Network:
    case EFailure::Timeout: {
      // If only one of the server's services is down, the game goes on without the feature. It needs a login for that.
      const bool canGoOnWithout = AccountSystem::Instance().State() == EAccountState::Connected && !isBattleCritical;
      if (isRetryUseless && canGoOnWithout && !isConnectionLost) return AskOtherService;
      if (failure == EFailure::Timeout) break;
      if (TutorialStatus::IsPlayingIntro()) return Retry;                      // a popup would interrupt the intro
      if (FailingCalls::IsStarting()) return isRetryUseless ? GiveUp : Retry;  // the start needs all services
      break;
    }
    case EFailure::ConfigVersion:
    case EFailure::FilterRestriction:
      break;
  }
  // Goes on while a battle's result is being resent: the result may wait for this response, such as a login.
  return request.SubmissionCounter > LimitsOf(failure).MaxRetry && !battle.IsStillRetried() ? GiveUp : Retry;
}

}  // namespace Quib
