#include "source/Features/Characters/Unused/AssetMapping.h"

namespace Quib {

DESCRIBE(AssetMapping, Engine::DataAsset, Asset, CharacterName, AssetName);

}  // namespace Quib
