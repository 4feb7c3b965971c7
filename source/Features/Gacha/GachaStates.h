#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct GachaStates {
  static constexpr const char* GACHA = "GACHA";
  static constexpr const char* PRIZE_CHARACTER = "PRIZE_CHARACTER";
  static constexpr const char* GACHA_DROP_SUMMARY = "GACHA_DROP_SUMMARY";
  static constexpr const char* GACHA_DROPS_ANIMATIONS = "GACHA_DROPS_ANIMATIONS";
};

}  // namespace Quib
