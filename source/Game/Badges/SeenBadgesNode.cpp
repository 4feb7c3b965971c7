/*
 * Reads the stored ids once at construction. Save replaces them with those seen in the present
 * tree, and WasSeen keeps answering from the first list.
 */
#include "source/Game/Badges/SeenBadgesNode.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;
static constexpr char _separator = '|';

SeenBadgesNode::SeenBadgesNode(EPersistentDataKey key) : _key(key) {
  const auto ids = Preferences::GetStringArray(key, _separator);
  _seen.insert(ids.begin(), ids.end());
}

static void AddSeen(const NotificationBadgeNode& node, std::string& ids) {
  for (const auto& child : node.GetChildren()) {
    if (child->Active) {
      // Only active nodes are searched, so an inactive one hides whatever is below it.
      AddSeen(*child, ids);
    } else if (child->IsSeen()) {
      ids += child->NodeId() + _separator;
    }
  }
}

void SeenBadgesNode::Save() const {
  std::string ids;
  AddSeen(*this, ids);
  if (!ids.empty() || !_shouldKeepIfNoneSeen) Preferences::SetString(_key, ids);
}

}  // namespace Quib
