#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct CollectionStates {
  static constexpr const char* COLLECTION = "COLLECTION";
  static constexpr const char* COLLECTION_TEAMS = "COLLECTION_TEAMS";
  static constexpr const char* COLLECTION_TEAMS_MANAGE = "COLLECTION_TEAMS_MANAGE";
  static constexpr const char* TEAM_EDITOR_CUSTOMIZE_POPUP = "TEAM_EDITOR_CUSTOMIZE_POPUP";
};

}  // namespace Quib
