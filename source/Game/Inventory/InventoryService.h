#pragma once

#include "engine/core/Error.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// What the player owns.
class InventoryService : public IClientSubService {
 public:
  // Fetches all of it anew; `onFinish` is always called.
  void ForceRequestPlayerModels(Engine::Callback<void()> /*onFinish*/) {
    Engine::NotBuilt("InventoryService::ForceRequestPlayerModels");
  }
  void CleanUp() { Engine::NotBuilt("InventoryService::CleanUp"); }  // has the server drop what is of no more use

 protected:
  using IClientSubService::IClientSubService;
};

}  // namespace Quib
