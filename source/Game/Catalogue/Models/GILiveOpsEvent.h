#pragma once

#include "client/ReceivedMap.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

namespace Client {
struct TMerchandisingElement;
}
class InventoryService;
class Merchandising;
class PlayerItem;

// An event that the server opens for a while, with the elements that advertise it.
class GILiveOpsEvent : public GIBaseItem {
 public:
  using Elements = Client::ReceivedMap<std::string, Client::TMerchandisingElement>;
  using Merchandisings = std::vector<std::shared_ptr<Merchandising>>;

  int32_t Priority() const { return _priority; }          // lower ones are shown first
  virtual int64_t Duration() const { return _duration; }  // of a player's own run, in milliseconds; -1: it has none
  bool HasDuration() const { return Duration() != -1; }

  template <class T>
  std::shared_ptr<T> GetMerchandising() const {  // null if the event has none of that class
    for (const auto& merchandising : _merchandisings) {
      if (auto typed = std::dynamic_pointer_cast<T>(merchandising)) return typed;
    }
    return nullptr;
  }
  const Merchandisings& GetMerchandisings() const { return _merchandisings; }
  bool Contains(const Merchandising& merchandising) const;  // compares the objects, not their values
  // The player's own record of the event.
  std::shared_ptr<PlayerItem> TryGetPlayerItem(const InventoryService& inventoryService) const;

 protected:
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    GIBaseItem::Read(record);
    _priority = record->Priority;
    if constexpr (requires { record->Duration; }) _duration = record->Duration;
    if constexpr (requires { record->Merchandising; }) Advertise({record, &record->Merchandising});
  }

 private:
  void Advertise(const std::shared_ptr<const Elements>& elements);

  int32_t _priority = 0;
  int64_t _duration = -1;
  Merchandisings _merchandisings;
};

}  // namespace Quib
