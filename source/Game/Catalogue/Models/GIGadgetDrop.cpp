#include "source/Game/Catalogue/Models/GIGadgetDrop.h"

#include "engine/render/Texture.h"
#include "source/Common/Localization/Localized.h"

namespace Quib {

std::string GIGadgetDrop::GetGadgetName() const { return Localized(Name() + "_name"); }

Engine::Ref<Engine::Sprite> GIGadgetDrop::GetUnknownPrimaryStatIcon(const Engine::Atlas& atlas) {
  return atlas.Find("random");
}

}  // namespace Quib
