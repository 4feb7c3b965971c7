#include "source/Features/Store/StoreLinkFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool StoreLinkFacade::IsRunning() const { Engine::NotBuilt("StoreLinkFacade::IsRunning"); }

void StoreLinkFacade::CancelSession() { Engine::NotBuilt("StoreLinkFacade::CancelSession"); }

bool StoreLinkFacade::NeedLinkToStore(const GIRecipe&) const { Engine::NotBuilt("StoreLinkFacade::NeedLinkToStore"); }

void StoreLinkFacade::LinkToStore(const GIRecipe&) { Engine::NotBuilt("StoreLinkFacade::LinkToStore"); }

void StoreLinkFacade::LinkToStore(EStoreElement, int32_t) { Engine::NotBuilt("StoreLinkFacade::LinkToStore"); }

}  // namespace Quib
