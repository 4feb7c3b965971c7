#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct ResourceSearchStates {
  static constexpr const char* FIND_RESOURCES = "FIND_RESOURCES";
  static constexpr const char* FIND_MULTIPLE_RESOURCES_POPUP = "FIND_MULTIPLE_RESOURCES_POPUP";
  static constexpr const char* ATOM_CONVERSION_POPUP = "ATOM_CONVERSION_POPUP";
};

}  // namespace Quib
