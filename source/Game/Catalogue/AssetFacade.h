#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GIBaseItem;

// Where the pictures of catalogue items lie in the content's bundles.
class AssetFacade : public Engine::Object {
 public:
  std::string GetIconPath(const GIBaseItem& material) const;
};

}  // namespace Quib
