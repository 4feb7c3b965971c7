#pragma once

namespace Quib {

struct RosterFilterToggleMessage {
  bool toggleValue = false;  // the panel of filters is open
};
struct CollectionReordered {};
struct CollectionSelectedCharacterChanged {};
struct CharacterListSortOption {};  // the player has chosen another order

}  // namespace Quib
