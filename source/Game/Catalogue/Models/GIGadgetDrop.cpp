#include "source/Game/Catalogue/Models/GIGadgetDrop.h"

#include "engine/render/Texture.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

std::string GIGadgetDrop::GetGadgetName(LocalizationService& localizationService) const {
  return localizationService.Localize(Name() + "_name");
}

Engine::Ref<Engine::Sprite> GIGadgetDrop::GetUnknownPrimaryStatIcon(const Engine::Atlas& atlas) {
  return atlas.Find("random");
}

}  // namespace Quib
