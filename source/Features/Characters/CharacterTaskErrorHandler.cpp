#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct CharacterTaskErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::CharacterTask> {
  void Handle(const ServerError&) override {}  // the player sees nothing of it
};
static const ServiceErrorNotifier::Entry<CharacterTaskErrorHandler> _entry(7);

}  // namespace Quib
