#include "source/Features/Home/TopBar/TopBarPreviewFacade.h"

#include "engine/core/Error.h"

namespace Quib {

int32_t TopBarPreviewFacade::PlayerLevel() const { Engine::NotBuilt("TopBarPreviewFacade::PlayerLevel"); }
int32_t TopBarPreviewFacade::MaxLevel() const { Engine::NotBuilt("TopBarPreviewFacade::MaxLevel"); }
float TopBarPreviewFacade::LevelExperience() const { Engine::NotBuilt("TopBarPreviewFacade::LevelExperience"); }
void TopBarPreviewFacade::UpdateFromInventory() { Engine::NotBuilt("TopBarPreviewFacade::UpdateFromInventory"); }
void TopBarPreviewFacade::ResetPreviews() { Engine::NotBuilt("TopBarPreviewFacade::ResetPreviews"); }

}  // namespace Quib
