#pragma once

namespace Quib {

struct RosterFilterToggleMessage {
  bool toggleValue = false;  // the panel of filters is open
};
struct CollectionReordered {};
struct CollectionSelectedCharacterChanged {};
struct CharacterListSortOption {};  // the player wants another order

}  // namespace Quib
