#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

// A reward that was claimed a moment ago: nothing to tell.
struct PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler
    : ErrorHandlerOf<ServerError, EServiceErrorGroup::PossibleDoubleClaimDailyQuestsOrQuests> {
  void Handle(const ServerError&) override {}
};
static const ServiceErrorNotifier::Entry<PossibleDoubleClaimDailyQuestsAndQuestsErrorHandler> _entry(15);

}  // namespace Quib
