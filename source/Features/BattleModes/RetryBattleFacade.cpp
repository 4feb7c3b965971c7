#include "source/Features/BattleModes/RetryBattleFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Features/BattleModes/RetryBattleService.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<RetryBattleFacade> _entry(57);

RetryBattleFacade::RetryBattleFacade(Engine::Ref<RetryBattleService> retryBattleService)
    : _retryBattleService(std::move(retryBattleService)) {
  MessageRouter::AddListener<AbortRetryBattleMessage>(
      Engine::Bind(this, [this](const AbortRetryBattleMessage&) { GoHome(); }));
  _retryBattleService->Evaluate(Engine::Bind<&RetryBattleFacade::HandleResponse>(this),
                                Engine::Bind(this, [this] { HandleResponse({}); }));  // a failure counts as no battle
}

void RetryBattleFacade::Dispose() {
  if (_retryBattleStrategy) _retryBattleStrategy->Dispose();
  _initializeHome = {};
}

void RetryBattleFacade::HandleResponse(const RetryBattleData& data) {
  _battle = data;
  if (_initializeHome) Decide();
}
void RetryBattleFacade::FinishPreloadStep(Engine::Callback<void()> initializeHome) {
  _initializeHome = std::move(initializeHome);
  if (_battle) Decide();
}

void RetryBattleFacade::Decide() {
  switch (_battle->BattleState) {
    case ERetryBattleState::BattleAvailable:
      return OfferBattle();
    case ERetryBattleState::BattleAvailableNoRetries:
      return OfferHelp();
    default:
      return GoHome();
  }
}
void RetryBattleFacade::GoHome() { std::exchange(_initializeHome, {})(); }

// ---- Dialogs

static void Confirm(const std::string& about, const char* confirm, const char* cancel,
                    Engine::Callback<void()> confirmed, Engine::Callback<void()> cancelled) {
  const std::string key = "retry_battle_popup_" + about;
  ActionDialogHelper::ShowDialog(std::move(confirmed), EActionDialogueType::ConfirmOrCancel, key + "_title",
                                 key + "_text", confirm, cancel, false, std::move(cancelled), 1);
  AnalyticsManager::Instance().TrackStartupComplete();
}

void RetryBattleFacade::OfferBattle() {
  Confirm("continue", "surrender_are_you_sure_popup_yes_button", "surrender_are_you_sure_popup_no_button",
          Engine::Bind<&RetryBattleFacade::ContinueBattle>(this), Engine::Bind<&RetryBattleFacade::GiveUp>(this));
}
void RetryBattleFacade::OfferHelp() {
  Confirm("need_help", "btn_ok", "bt_later",
          Engine::Bind(this,
                       [this] {
                         The<HelpFacade>()->RequestSupport(true);
                         GoHome();
                       }),
          Engine::Bind<&RetryBattleFacade::GoHome>(this));
}

// ---- The player's answer

void RetryBattleFacade::GiveUp() {
  _retryBattleService->ConfirmRetryBattle(_battle->BattleId(), false);
  GoHome();
}

void RetryBattleFacade::ContinueBattle() {  // after a failure, the error's popup leads home
  _retryBattleService->ConfirmRetryBattle(_battle->BattleId(), true,
                                          Engine::Bind<&RetryBattleFacade::StartStrategy>(this));
}

void RetryBattleFacade::StartStrategy(const Client::TBattleParameters& parameters) {
  if (!_initializeHome) return;  // the start has failed meanwhile
  _retryBattleStrategy = BaseRetryBattleStrategy::Make(parameters, *_battle);
  if (!_retryBattleStrategy) return GoHome();  // battles of this mode can't be resumed
  _retryBattleStrategy->Initialize();
}

}  // namespace Quib
