#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class CharacterDataInfo;
class GIModel;

// What an item is to the player, as all screens say that explain it.
struct ItemFacts {
  std::string Name, Description;
  std::string Count;                                         // how many the player has; "": that isn't told
  std::shared_ptr<CharacterDataInfo> Character;              // who the item is, or whose piece; null: neither
  std::vector<std::shared_ptr<CharacterDataInfo>> NeededBy;  // for their next evolution; the strongest first

  static ItemFacts Of(const std::shared_ptr<GIModel>& item);
  static std::string NameKeyOf(const GIModel& item);
  static std::string TagsOf(const CharacterDataInfo& character);  // "": battles don't know him
};

}  // namespace Quib
