#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

// The reward was already claimed a moment ago, so this error isn't shown to the player.
struct PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler
    : ErrorHandlerOf<ServerError, EServiceErrorGroup::PossibleDoubleClaimDailyQuestsOrQuests> {
  void Handle(const ServerError&) override {}
};
static const ServiceErrorNotifier::Entry<PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler> _entry(15);

}  // namespace Quib
