#pragma once

namespace Quib {

// For developers: popups above a screen close themselves.
struct SkipPopup {
  static inline bool SkipPopups = false;
};

}  // namespace Quib
