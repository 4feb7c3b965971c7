#include "source/Features/Gacha/GachaFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool GachaFacade::GachaLocked() const { Engine::NotBuilt("GachaFacade::GachaLocked"); }

std::shared_ptr<GachaDrop> GachaFacade::GetNextPendingDropFeedback() const {
  Engine::NotBuilt("GachaFacade::GetNextPendingDropFeedback");
}

}  // namespace Quib
