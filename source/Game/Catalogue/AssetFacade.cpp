#include "source/Game/Catalogue/AssetFacade.h"

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

std::string AssetFacade::GetIconPath(const GIBaseItem& material) const {
  return AssetBundlePaths::MaterialIconsLocalPath + material.Name() + ".png";
}

}  // namespace Quib
