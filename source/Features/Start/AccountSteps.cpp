#include "source/Features/Start/AccountSteps.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "sdk/core/CorePackage.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/Legal/TermsOfServicePopupContext.h"
#include "source/Features/Start/StartStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Terms of service

static TermsOfServiceFacade& Terms() { return *The<TermsOfServiceService>(); }
static int64_t NowInSeconds() { return int64_t(Engine::Time::Utc().UnixSeconds()); }

bool TermsOfServiceStep::IsAccepted() const {
  const auto& terms = Terms();
  return terms.GetAcceptedVersion() == _latestTermsOfServiceVersion && terms.HasAcceptedTimestamp() &&
         NowInSeconds() - terms.GetAcceptedTimestamp() < TOS_VALIDITY_TIME;
}

void TermsOfServiceStep::AcceptTerms() const { Terms().AcceptTerms(_latestTermsOfServiceVersion, NowInSeconds()); }

void TermsOfServiceStep::ApplyVersion(const std::string& version) {
  // If the server sends no version, there is no newer one.
  _latestTermsOfServiceVersion = version.empty() ? Terms().GetAcceptedVersion() : version;
  if (!_latestTermsOfServiceVersion.empty()) return;
  Engine::Log::Warning("/tos/version: The response contains no version.");
  Terms().NotifyCriticalError(
      *ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::TermsOfService, nullptr, nullptr));
}

Engine::Routine TermsOfServiceStep::StartStep() {
  Terms().Evaluate(Engine::Bind<&TermsOfServiceStep::ApplyVersion>(this));
  co_await Engine::Until([this] { return !_latestTermsOfServiceVersion.empty(); });
  if (IsAccepted()) co_return;
  Morvent::UIManager::Instance().ChangeState(
      StartStates::TERMS_OF_SERVICE_POPUP,
      TermsOfServicePopupContext{Terms(), Engine::Bind<&TermsOfServiceStep::AcceptTerms>(this)});
  co_await Engine::Until([this] { return IsAccepted(); });
}

// ---- Login

static bool HasFailed(EAccountState state) {
  return state == EAccountState::LoginFailed || state == EAccountState::SocialLoginFailed;
}

Engine::Routine LoadAccount::StartStep() {
  AccountSystem& account = AccountSystem::Instance();
  _start = Engine::Time::Real();
  account.Login();
  // The login isn't retried. After a restart of the game the player sees the message again.
  if (account.State() == EAccountState::Banned) {
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Behaviour = EErrorBehaviour::PlayerOrDeviceBanned});
  }
  while (account.State() != EAccountState::Connected) {
    if (!ConnectionStatus::HasConnection()) co_await ShowNoInternetPopupCR();
    co_await Engine::NextFrame();
    bool isDue = Engine::Time::Real() - _start >= _fibonacciBackoff.CurrentWaitingTime();
    if (!HasFailed(account.State()) || !isDue) continue;
    _fibonacciBackoff.IncrementWaitingTime();
    if (_fibonacciBackoff.AttemptCount() > 2) co_await _connectionFailureManager.Start();
    _start = Engine::Time::Real();
    account.Login();
  }
  if (auto core = Kestrix::CorePackage::CoreApi) core->SetProfileUserId(account.Owner());
}

}  // namespace Quib
