#include "source/Common/AssetFacade/AssetFacade.h"

#include "source/Common/AssetBundleSystem/AssetBundlePaths.h"
#include "source/Core/QuibPlatform/Services/GameItem/GIModel.h"

namespace Quib {

std::string AssetFacade::GetIconPath(const GIBaseItem& material) const {
  return AssetBundlePaths::MaterialIconsLocalPath + material.Name + ".png";
}

}  // namespace Quib
