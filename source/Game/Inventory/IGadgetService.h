#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TPlayerGadget;
enum class TEBlockedReason : int32_t;
}  // namespace Client
class PlayerItem;

// What the inventory asks of the service of the gadgets. Only that one knows which gadgets there are.
class IGadgetService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  // Whether the game can make that gadget yet.
  virtual bool HasGadgetDrop(const Client::TPlayerGadget& playerGadget) const = 0;
  virtual std::shared_ptr<PlayerItem> CreatePlayerGadgetFrom(const Client::TPlayerGadget& playerGadget) = 0;
  virtual std::string GetGadgetDropItemId(const std::string& rarityId, const std::string& setId) const = 0;  // "": none
  virtual void BlockToons(const std::vector<std::string>& characterIds, Client::TEBlockedReason reason,
                          const std::string& context = "") = 0;
  virtual void MarkListOutdated() = 0;  // the list is read anew soon

  Engine::Event<> OnGadgetListLoaded;      // the list has come, or come anew
  Engine::Event<> OnPlayerReceiveGadgets;  // new ones are in the inventory
};

}  // namespace Quib
