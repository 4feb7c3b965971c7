#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct GadgetsStates {
  static constexpr const char* GADGETS_INVENTORY = "GADGETS_INVENTORY";
  static constexpr const char* GADGETS_RECYCLE = "GADGETS_RECYCLE";
  static constexpr const char* GADGETS_LEVEL_UP_POPUP = "GADGETS_LEVEL_UP_POPUP";
  static constexpr const char* TOON_GADGET_INSPECT_POPUP = "TOON_GADGET_INSPECT_POPUP";
  static constexpr const char* GADGETS_BLOCK_SYSTEM_POPUP = "GADGETS_BLOCK_SYSTEM_POPUP";
  static constexpr const char* GADGETS_INVENTORY_FULL_POPUP = "GADGETS_INVENTORY_FULL_POPUP";
  static constexpr const char* GADGETS_REMOVE_POPUP = "GADGETS_REMOVE_POPUP";
};

}  // namespace Quib
