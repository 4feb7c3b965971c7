// Creates the player's items for events. Their class depends on the kind of event.

#include "protocol/player_models.h"
#include "source/Features/Store/PlayerItemStoreOfferEvent.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

using namespace Client;

namespace {

struct PlayerEvent {
  // Returns null if the catalogue doesn't know the event.
  static std::shared_ptr<PlayerItem> Make(const TPlayerLiveOpsEvent& record, const GameItemService& catalogue) {
    auto event = catalogue.GetModelById(record.LiveopsEventId);
    if (!event) return nullptr;
    if (std::dynamic_pointer_cast<GIStoreOfferEvent>(event)) return std::make_shared<PlayerItemStoreOfferEvent>(record);
    if (std::dynamic_pointer_cast<GIGachaEvent>(event)) return std::make_shared<PlayerItemGachaEvent>(record);
    return std::make_shared<PlayerItemLiveOpsEvent>(record);
  }
};

}  // namespace

static const PlayerList::Entry _events =
    PlayerList::From<&TListPlayerModelsResponse::PlayerLiveOpsEventListResponse,
                     &TListPlayerLiveOpsEventResponse::PlayerLiveOpsEventList, PlayerEvent>();

}  // namespace Quib
