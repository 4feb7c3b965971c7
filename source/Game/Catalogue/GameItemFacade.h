#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"
#include "engine/core/Object.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

class GIModel;

// The game's side of the item catalogue.
class GameItemFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<GIModel> GetModelById(const std::string& /*id*/, GameItemType) const {  // none: unknown
    Engine::NotBuilt("GameItemFacade::GetModelById");
  }
};

}  // namespace Quib
