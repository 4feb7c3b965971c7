// The slots in which new crates reach the player.
namespace * quib.protocol.deliveries

include "shared_crates.thrift"

struct TPlayerDeliverySlot {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  5: optional i64 nextDeliveryTime  // server time in milliseconds
  6: optional string storedCrate  // a TSharedCrate; empty: none
}

struct TPlayerDeliveryArea {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerDeliverySlotResponse {
  1: optional list<TPlayerDeliverySlot> playerDeliverySlotList
}

struct TListPlayerDeliveryAreaResponse {
  1: optional list<TPlayerDeliveryArea> playerDeliveryAreaList
}

// Not used by the client: crates and slots are sent in the envelope.
struct THandleDeliveriesResponse {
  1: optional list<shared_crates.TSharedCrate> cratesDelivered
  2: optional list<TPlayerDeliverySlot> slotsChanged
}
