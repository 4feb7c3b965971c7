#pragma once

#include <string>

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

class GIBaseItem;

// Where the pictures of catalogue items lie in the content's bundles.
class AssetFacade : public Engine::Object {
 public:
  std::string GetIconPath(const GIBaseItem& material) const;
  std::string GetAssetEnginePath(const std::string& assetId) const;         // "": no such asset
  static std::string GetCharacterFamily(const std::string& characterName);  // of whose variants he is; "": unknown
  // The picture of a gacha wheel's slot. None: no such asset, and nobody is called back.
  AssetHandleRef GetWedgeIcon(const std::string& assetId, AssetLoadCompleteCallback callback) const;
};

}  // namespace Quib
