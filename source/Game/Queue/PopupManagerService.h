#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class BaseQueueCommand;

// How many of the listed popups may open before the player has gone elsewhere, and in a session.
class PopupManagerService : public IClientSubService {
 public:
  explicit PopupManagerService(ClientServices& parent) : IClientSubService(parent) {}
  void Initialize() override { Engine::NotBuilt("PopupManagerService::Initialize"); }

  void RequestPopupManager(bool /*isNewSession*/) { Engine::NotBuilt("PopupManagerService::RequestPopupManager"); }
  static bool CanExecuteQueueCommand(BaseQueueCommand&) {
    Engine::NotBuilt("PopupManagerService::CanExecuteQueueCommand");
  }
};

}  // namespace Quib
