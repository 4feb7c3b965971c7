#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum Client::TECustomErrorType;

static void RefreshCrates() {
  if (Engine::Ref<IRevengeService> revenge = ServiceLookup()) revenge->RequestCratesList();
}
static void LeaveEndOfMatch() {
  if (auto endOfMatch = The<EndMatchFacade>()) endOfMatch->ResetIsOnEndMatch();
}

struct MatchmakingErrorHandler
    : ErrorHandlerOf<ServerError, EServiceErrorGroup::MatchMaking, EServiceErrorGroup::Revenge> {
  bool CanHandle(const BaseServiceError& error) const override {
    return ErrorHandlerOf::CanHandle(error) && !dynamic_cast<const InvalidBattleError*>(&error);
  }
  void Handle(const ServerError& error) override {
    static constexpr ErrorRow rows[] = {
        {ERROR_MATCHMAKING_NO_BATTLE_ENERGY, EErrorBehaviour::NotEnoughEnergy},
        {ERROR_RAID_NO_BATTLE_ENERGY, EErrorBehaviour::NotEnoughEnergy},
        {ERROR_MATCHMAKING_FAIL_TO_DEDUCT_BATTLE_ENERGY, EErrorBehaviour::CriticalError},
        {ERROR_RAID_INTERNAL, EErrorBehaviour::RaidInternalError},
        {ERROR_RAID_FAIL_TO_CHANGE_CRATE_OWNER, EErrorBehaviour::CrateAlreadyStolen, RefreshCrates},
        {ERROR_RECIPE_BLOCKED_CRATE, EErrorBehaviour::CrateAlreadyStolen, RefreshCrates},
        {ERROR_RAID_INVALID_TARGETS, EErrorBehaviour::RaidInvalidTargets},
        {ERROR_RAID_FAIL_TO_FIND_CRATE, EErrorBehaviour::CrateAlreadyOpened, RefreshCrates},
        {ERROR_RAID_INVALID_PLAYER_RAID_STATE, EErrorBehaviour::TimeIsUp},
        {ERROR_RAID_STATE_TIMEOUT, EErrorBehaviour::TimeIsUp},
        {ERROR_ASSIGN_CRATE_TIMEOUT, EErrorBehaviour::TimeIsUp},
        {ERROR_RAID_INVALID_PLAYER_REVENGE_STATE, EErrorBehaviour::BattleCrateNotAvailable},
        {ERROR_INVALID_BATTLE, EErrorBehaviour::RaidInvalidBattleDetected, LeaveEndOfMatch},
        {ERROR_ITEM_RESTRICTION, EErrorBehaviour::ErrorItemRestriction},
    };
    ErrorRow row = FindRow(rows, error.ServerErrorType);
    if (row.Then) row.Then();
    auto mapping = ErrorHandlerMapping::Instance();
    SendErrorMessage(error.Service, error.ErrorCode, mapping ? mapping->GetAmendableErrorConfig() : nullptr,
                     row.Behaviour);
  }
};
static const ServiceErrorNotifier::Entry<MatchmakingErrorHandler> _entry(1);

}  // namespace Quib
