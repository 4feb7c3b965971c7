#include "source/Features/Gacha/GachaFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool GachaFacade::GachaLocked() const { Engine::NotBuilt("GachaFacade::GachaLocked"); }

std::shared_ptr<GachaDrop> GachaFacade::GetNextPendingDropFeedback() const {
  Engine::NotBuilt("GachaFacade::GetNextPendingDropFeedback");
}

std::shared_ptr<GIGacha> GachaFacade::GetGachaByTag(const std::string&) const {
  Engine::NotBuilt("GachaFacade::GetGachaByTag");
}
std::shared_ptr<GachaImpl> GachaFacade::GetGachaImplByTag(const std::string&) const {
  Engine::NotBuilt("GachaFacade::GetGachaImplByTag");
}
void GachaFacade::SelectGacha(const std::string&) { Engine::NotBuilt("GachaFacade::SelectGacha"); }

}  // namespace Quib
