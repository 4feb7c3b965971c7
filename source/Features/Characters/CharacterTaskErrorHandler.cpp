#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct CharacterTaskErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::CharacterTask> {
  void Handle(const ServerError&) override {}  // such errors aren't shown
};
static const ServiceErrorNotifier::Entry<CharacterTaskErrorHandler> _entry(7);

}  // namespace Quib
