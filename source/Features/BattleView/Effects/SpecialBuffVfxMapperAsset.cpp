#include "source/Features/BattleView/Effects/SpecialBuffVfxMapperAsset.h"

#include <algorithm>

namespace Quib {

DESCRIBE(SpecialBuffVfx, void, VfxName, AssetPath);
DESCRIBE(SpecialBuffIcon, void, IconName, AssetPath);
DESCRIBE(AmbianceConfigMap, void, AmbianceName, AssetPath);
DESCRIBE(SpecialBuffVfxMapperAsset, Engine::DataAsset, Vfxs, Icons, Ambiances);

template <class T>
static std::string PathOf(const std::vector<T>& entries, std::string T::* nameMember, const std::string& name) {
  const auto found = std::ranges::find(entries, name, nameMember);
  return found == entries.end() ? "" : found->AssetPath;
}

std::string SpecialBuffVfxMapperAsset::GetVfxAssetPath(const std::string& vfxName) const {
  return PathOf(Vfxs, &SpecialBuffVfx::VfxName, vfxName);
}
std::string SpecialBuffVfxMapperAsset::GetIconAssetPath(const std::string& iconName) const {
  return PathOf(Icons, &SpecialBuffIcon::IconName, iconName);
}
std::string SpecialBuffVfxMapperAsset::GetAmbianceAssetPath(const std::string& ambianceName) const {
  return PathOf(Ambiances, &AmbianceConfigMap::AmbianceName, ambianceName);
}

}  // namespace Quib
