#pragma once

#include <map>
#include <set>
#include <string>

#include "client/Record.h"

namespace Quib {

// Content that the sample game doesn't have, but another server may have:
//   says TProduct.ItemId gems nobody               the field refers to another record, or to an unknown one
//   gives TRewardInfo.GuaranteedItems promotion_x  each of these lists gets one more reward, a special one; without
//                                                  an id it stands for a kind of items
//   counts TOffer.EndTime -1                       the number is replaced: an event ends before it begins. For a text
//                                                  it is the number of letters, for a list that of its entries
//   twin climb_1                                   a copy is added, so that two events of a kind are running
class OddContent {
 public:
  static bool IsOdd(const std::string& hole);
  static void Change(Client::TBase& response, const std::string& hole);

  void Receive(Client::TBase& response);
  std::set<std::string> Possible() const;  // the possible changes in the responses recorded so far

 private:
  std::map<std::string, std::string> _things;           // by id: its kind
  std::map<std::string, std::set<std::string>> _texts;  // by field: its values so far
  std::set<std::string> _rewards;                       // the lists
  std::set<std::string> _counts;                        // the possible numbers, and lengths of texts and lists
};

}  // namespace Quib
