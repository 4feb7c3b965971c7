#include "source/Features/Store/StoreLinkFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool StoreLinkFacade::IsRunning() const { Engine::NotBuilt("StoreLinkFacade::IsRunning"); }

void StoreLinkFacade::CancelSession() { Engine::NotBuilt("StoreLinkFacade::CancelSession"); }

}  // namespace Quib
