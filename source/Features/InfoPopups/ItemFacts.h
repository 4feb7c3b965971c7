#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class CharacterDataInfo;
class GIModel;

// What an item is to the player, the same on all screens that explain it.
struct ItemFacts {
  std::string Name, Description;
  std::string Count;                             // how many the player has; "": the screen shouldn't show it
  std::shared_ptr<CharacterDataInfo> Character;  // the character that the item is, or whose piece it is; null: neither
  // The characters who need the item for their next evolution; the strongest first.
  std::vector<std::shared_ptr<CharacterDataInfo>> NeededBy;

  static ItemFacts Of(const std::shared_ptr<GIModel>& item);
  // Returns "You own 5" for a reward that the player has received. Returns "" if it isn't counted, or if the count is 0
  // because it went elsewhere. Offers show a 0, too, so they don't use this.
  static std::string OwnedTextOf(const std::string& count);
  static std::string TagsOf(const CharacterDataInfo& character);  // "": the character is unknown to the battle's data
};

}  // namespace Quib
