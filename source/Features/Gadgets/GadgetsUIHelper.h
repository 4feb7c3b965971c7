#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GICharacterAttributeData;

// What a portrait tells of the gadgets that a character wears.
struct GadgetSetUIData {
  std::string GadgetSetIconPath;  // "": nothing
  int32_t MinGadgetLevel = -1;    // of the lowest one
  bool HasNoGadgets = true;
  bool IsGear = false;  // the gadgets are of no set
};

struct GadgetsUIHelper {
  static constexpr const char *GEAR_ATLAS = "Assets/UI/Atlas/MainUI.spriteatlas", *GEAR_SPRITE = "gadget_icon";

  static GadgetSetUIData GetGadgetSetAndMinGadgetLevel(const std::string& characterId);  // of the player
  static GadgetSetUIData GetOpponentGadgetSetAndMinGadgetLevel(const GICharacterAttributeData& character);
};

}  // namespace Quib
