#include "source/Features/Store/Old/StoreProductConfiguration.h"

#include "engine/render/Texture.h"

namespace Quib {

DESCRIBE(StoreProductConfiguration, Engine::DataAsset, ButtonBody, ButtonHolder);

}  // namespace Quib
