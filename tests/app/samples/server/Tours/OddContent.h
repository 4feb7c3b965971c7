#pragma once

#include <map>
#include <set>
#include <string>

#include "client/Record.h"

namespace Quib {

// Content that the sample game hasn't and another server may have:
//   says TProduct.ItemId gems nobody               the field names another thing, or one that nobody knows
//   gives TRewardInfo.GuaranteedItems promotion_x  each of these lists ends with one more reward, a special one;
//                                                  without an id it is a kind of items
//   counts TOffer.EndTime -1                       the number is another one: an event ends before it begins. A text
//                                                  has so many letters, a list so many entries
//   twin climb_1                                   there is another thing like it, so that two events of a kind go on
class OddContent {
 public:
  static bool IsOdd(const std::string& hole);
  static void Change(Client::TBase& answer, const std::string& hole);

  void Hear(Client::TBase& answer);
  std::set<std::string> Possible() const;  // what could be odd in the answers heard

 private:
  std::map<std::string, std::string> _things;           // by id: its kind
  std::map<std::string, std::set<std::string>> _texts;  // by field: what it has said
  std::set<std::string> _rewards;                       // the lists
  std::set<std::string> _counts;                        // what can be said of numbers, texts and lists
};

}  // namespace Quib
