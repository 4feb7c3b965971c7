#include "source/Features/Characters/AssetMapping.h"

namespace Quib {

DESCRIBE(AssetMapping, Engine::DataAsset, Asset, CharacterName, AssetName);

}  // namespace Quib
