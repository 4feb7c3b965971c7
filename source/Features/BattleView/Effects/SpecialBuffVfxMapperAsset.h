#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

struct SpecialBuffVfx {
  std::string VfxName, AssetPath;
  RECORD(SpecialBuffVfx)
};
struct SpecialBuffIcon {
  std::string IconName, AssetPath;
  RECORD(SpecialBuffIcon)
};
struct AmbianceConfigMap {
  std::string AmbianceName, AssetPath;
  RECORD(AmbianceConfigMap)
};

// The paths of the effects, icons and moods that skills name.
class SpecialBuffVfxMapperAsset : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "Assets/data/vadov/SpecialBuffVFXMapperSO.asset";

  std::vector<SpecialBuffVfx> Vfxs;
  std::vector<SpecialBuffIcon> Icons;
  std::vector<AmbianceConfigMap> Ambiances;

  // Empty for an unknown name.
  std::string GetVfxAssetPath(const std::string& vfxName) const;
  std::string GetIconAssetPath(const std::string& iconName) const;
  std::string GetAmbianceAssetPath(const std::string& ambianceName) const;
  DESCRIBED(SpecialBuffVfxMapperAsset)
};

}  // namespace Quib
