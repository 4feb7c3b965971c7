#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

// The reward was already claimed a moment ago, so the player isn't told of this error.
struct PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler
    : ErrorHandlerOf<ServerError, EServiceErrorGroup::PossibleDoubleClaimDailyQuestsOrQuests> {
  void Handle(const ServerError&) override {}
};
static const ServiceErrorNotifier::Entry<PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler> _entry(15);

}  // namespace Quib
