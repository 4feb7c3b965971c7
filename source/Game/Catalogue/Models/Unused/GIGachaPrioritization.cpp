#include "source/Game/Catalogue/Models/Unused/GIGachaPrioritization.h"

#include <algorithm>

namespace Quib {

using Group = GIGachaPrioritization::Group;

void GIGachaPrioritization::Prepare() {
  _groups.clear();
  for (const auto& group : Data().GachaReferenceGroupList) {
    _groups.emplace(group.Tag, std::make_shared<PrioritizedModelReferenceGroup>(group));
  }
}

std::vector<Group> GIGachaPrioritization::GetGroups() const {
  std::vector<Group> groups;
  for (const auto& [_, group] : _groups) groups.push_back(group);
  return groups;
}

Group GIGachaPrioritization::GetGroupByTag(const std::string& tag) const {
  auto group = _groups.find(tag);
  return group == _groups.end() ? nullptr : group->second;
}

Group GIGachaPrioritization::GetDefaultGachaConfigurationGroup() const {
  auto heaviest = std::ranges::max_element(_groups, {}, [](const auto& entry) { return entry.second->Weight; });
  return heaviest == _groups.end() ? nullptr : heaviest->second;
}

}  // namespace Quib
