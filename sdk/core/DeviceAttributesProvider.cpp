#include "sdk/core/DeviceAttributesProvider.h"

#include "engine/core/Error.h"

namespace Kestrix {

Engine::Any DeviceAttributesProvider::Get(const std::string&) { Engine::NotBuilt("DeviceAttributesProvider::Get"); }

Engine::ValueMap DeviceAttributesProvider::GetAllAttributes() {
  Engine::NotBuilt("DeviceAttributesProvider::GetAllAttributes");
}

}  // namespace Kestrix
