#pragma once

#include <map>
#include <set>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib {

// The items that rewards may bring, by the rewards' hashes.
using RewardedItems = std::map<std::string, std::vector<std::string>>;
void FindRewardedItems(const std::vector<std::string>& rewardHashes,
                       Engine::Callback<void(const RewardedItems& items)> found, Engine::Callback<void()> failed);

// Finds the places where battles bring an item. Places belong to groups, as stages belong to a campaign, and are listed
// by the hashes of their rewards.
template <class T>
class PlacesByItem : public Engine::Object {
 public:
  using Places = std::vector<std::shared_ptr<T>>;
  Engine::Event<> OnReverseLookupRefresh;  // the known places have changed

 protected:
  using PlacesByRewardHash = Engine::OrderedMap<std::string, Places>;
  using Groups = std::map<std::string, PlacesByRewardHash>;  // by their ids

  // Replaces the places of these groups once it is known which items they bring. If there are several calls for a
  // group, the last one counts, in whichever order the responses arrive.
  void Update(Groups groups) {
    ++_round;
    std::vector<std::string> hashes;
    for (const auto& [groupId, places] : groups) {
      _rounds[groupId] = _round;
      for (const auto& [hash, _] : places) hashes.push_back(hash);
    }
    if (hashes.empty()) {
      for (const auto& [groupId, places] : groups) _groups.erase(groupId);
      return;
    }
    const auto storePlaces = [this, groups, round = _round](const RewardedItems& items) {
      for (const auto& [groupId, places] : groups) {
        if (_rounds[groupId] == round) Fill(_groups[groupId], places, items);
      }
      OnReverseLookupRefresh.Raise();
    };
    const auto collectAgain = [this, groups] {
      for (const auto& [groupId, places] : groups) _followed.erase(groupId);
    };
    FindRewardedItems(hashes, Engine::Bind(this, storePlaces), Engine::Bind(this, collectAgain));
  }
  // Updates the groups: removes those that no longer exist, and collects the new ones.
  template <class F>
  void Follow(const std::set<std::string>& groupIds, F collect) {
    const bool isAnyGone = std::erase_if(_followed, [&](const auto& id) { return !groupIds.contains(id); }) > 0;
    std::erase_if(_groups, [&](const auto& group) { return !groupIds.contains(group.first); });
    std::erase_if(_rounds, [&](const auto& group) { return !groupIds.contains(group.first); });
    Groups groups;
    for (const std::string& id : groupIds) {
      if (_followed.insert(id).second) groups[id] = collect(id);
    }
    Update(std::move(groups));
    if (isAnyGone) OnReverseLookupRefresh.Raise();
  }
  void AddPlaces(const std::string& groupId, const std::string& itemId, Places& result) const {
    const auto group = _groups.find(groupId);
    if (group == _groups.end()) return;
    const auto places = group->second.find(itemId);
    if (places != group->second.end()) result.insert(result.end(), places->second.begin(), places->second.end());
  }

  virtual void Arrange(Places& /*places*/) const {}  // may sort and filter a group's places for one item

 private:
  using Group = std::map<std::string, Places>;  // by item

  void Fill(Group& group, const PlacesByRewardHash& places, const RewardedItems& items) const {
    group.clear();
    for (const auto& [hash, placesOfReward] : places) {
      const auto rewarded = items.find(hash);
      if (rewarded == items.end()) continue;
      for (const std::string& itemId : rewarded->second) {
        Places& found = group[itemId];
        std::ranges::copy_if(placesOfReward, std::back_inserter(found),
                             [&found](const auto& place) { return std::ranges::find(found, place) == found.end(); });
      }
    }
    for (auto& [itemId, found] : group) Arrange(found);
  }

  std::map<std::string, Group> _groups;
  std::set<std::string> _followed;         // groups that have been collected, or are on their way
  std::map<std::string, int32_t> _rounds;  // by group: the number of the last Update
  int32_t _round = 0;
};

}  // namespace Quib
