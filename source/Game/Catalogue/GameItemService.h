#pragma once

#include "engine/core/Error.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The catalogue of all that there is in the game.
class GameItemService : public IClientSubService {
 public:
  // Fetches it anew, whatever the device has stored; `onFinish` is always called.
  void UpdateDataModel(Engine::Callback<void()> /*onFinish*/) { Engine::NotBuilt("GameItemService::UpdateDataModel"); }
  void RefreshListModels() { Engine::NotBuilt("GameItemService::RefreshListModels"); }  // of the version that is known

 protected:
  using IClientSubService::IClientSubService;
};

}  // namespace Quib
