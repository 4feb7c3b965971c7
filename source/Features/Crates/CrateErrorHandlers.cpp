#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum Client::TECustomErrorType;

static void RefreshCrates() {
  if (Engine::Ref<IRevengeService> revenge = ServiceLookup()) revenge->RequestCratesList();
}
static void ForgetOpenedCrates() {
  if (Engine::Ref<InventoryService> inventory = ServiceLookup()) inventory->CleanUp();
  if (Engine::Ref<IRevengeService> revenge = ServiceLookup()) revenge->GetRevengeList();
}

struct CrateErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::Crate> {
  void Handle(const ServerError& error) override {
    static constexpr ErrorRow rows[] = {
        {ERROR_RAID_CRATE_ALREADY_OPENED, EErrorBehaviour::CrateAlreadyOpened, ForgetOpenedCrates},
        {ERROR_RAID_FAIL_TO_FIND_CRATE, EErrorBehaviour::CrateAlreadyOpened, RefreshCrates},
        {ERROR_ASSIGN_CRATE_NOT_FOUND, EErrorBehaviour::BattleCrateNotAvailable},
        {ERROR_RECIPE_CRATE_NOT_FOUND, EErrorBehaviour::BattleCrateNotAvailable},
        {ERROR_RECIPE_INTERNAL, EErrorBehaviour::TimeIsUp},
        {ERROR_RECIPE_BLOCKED_CRATE, EErrorBehaviour::CrateUnderAttack, RefreshCrates},
        {ERROR_RECIPE_PRODUCE_RESULTS, EErrorBehaviour::CrateAlreadyStolen, RefreshCrates},
        {ERROR_ITEM_RESTRICTION, EErrorBehaviour::ErrorItemRestriction},
    };
    ErrorRow row = FindRow(rows, error.ServerErrorType, {.Then = RefreshCrates});
    SendErrorMessage(error.Service, error.ErrorCode, ConfigFor(error.ServerErrorType, DefaultErrorType::AMENDABLE),
                     row.Behaviour);
    if (row.Then) row.Then();
  }
};
static const ServiceErrorNotifier::Entry<CrateErrorHandler> _crate(4);

struct CrateInjectionErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::CrateInjection> {
  void Handle(const BaseServiceError& error) override {
    SendErrorMessage(NotificationOf(error, EErrorBehaviour::CriticalError, "Crate Injection Event Error"));
  }
};
static const ServiceErrorNotifier::Entry<CrateInjectionErrorHandler> _injection(18);

static const ErrorNotificationViewModel::CloseTarget _toWonCrate(ECloseOperation::ReturnToCrateAwardPopup, [] {
  ErrorNotificationViewModel::DisableLayers();
  auto game = The<QuibStateManager>();
  if (game->CurrentState() != GameState::Pranking) {
    return Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME);
  }
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP);
  Morvent::MessageRouter::RaiseMessage(ResetCrateStateMessage());
});

}  // namespace Quib
