#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TPlayerGadget;
enum class TEBlockedReason : int32_t;
}  // namespace Client
class PlayerItem;

// The part of the gadget service that the inventory needs. Only that service knows which gadgets exist.
class IGadgetService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  // Whether the game already knows this kind of gadget, and can create it.
  virtual bool HasGadgetDrop(const Client::TPlayerGadget& playerGadget) const = 0;
  virtual std::shared_ptr<PlayerItem> CreatePlayerGadgetFrom(const Client::TPlayerGadget& playerGadget) = 0;
  virtual std::string GetGadgetDropItemId(const std::string& rarityId, const std::string& setId) const = 0;  // "": none
  virtual void BlockToons(const std::vector<std::string>& characterIds, Client::TEBlockedReason reason,
                          const std::string& context = "") = 0;
  virtual void MarkListOutdated() = 0;  // the list will be reloaded soon

  Engine::Event<> OnGadgetListLoaded;      // the list has been loaded or reloaded
  Engine::Event<> OnPlayerReceiveGadgets;  // new gadgets are in the inventory
};

}  // namespace Quib
