#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

std::vector<PlayerList>& PlayerList::All() {
  static std::vector<PlayerList> lists;
  return lists;
}

PlayerList::Items PlayerList::Read(const Client::TBase& response, const GameItemService& catalogue) {
  Items items;
  for (const PlayerList& list : All()) {
    if (list.Source == &response.Table()) list.AddItems(response, catalogue, items);
  }
  return items;
}

}  // namespace Quib
