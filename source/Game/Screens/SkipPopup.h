#pragma once

namespace Quib {

// For developers: popups that cover a screen close themselves.
struct SkipPopup {
  static inline bool SkipPopups = false;
};

}  // namespace Quib
