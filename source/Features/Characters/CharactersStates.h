#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct CharactersStates {
  static constexpr const char* SKILL_DESCRIPTION_POPUP = "SKILL_DESCRIPTION_POPUP";
  static constexpr const char* COLLECTION_STATS = "COLLECTION_STATS";
  static constexpr const char* COLLECTION_STATS_FEATURED_TOON_POPUP = "COLLECTION_STATS_FEATURED_TOON_POPUP";
  static constexpr const char* MANUAL_CLAIM = "MANUAL_CLAIM";
  static constexpr const char* CHARACTER_EVOLUTION = "CHARACTER_EVOLUTION";
  static constexpr const char* PROMOTION_INFO_POPUP = "PROMOTION_INFO_POPUP";
  static constexpr const char* PROMOTION_AVAILABLE_INFO_POPUP = "PROMOTION_AVAILABLE_INFO_POPUP";
};

}  // namespace Quib
