#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Common/Util/Held.h"

namespace Quib {

class GICharacterAttributeData;
class PlayerItemGadget;
struct GadgetSetItemContext;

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

  // ---- For screens with a list of gadgets

  using Gadgets = std::vector<std::shared_ptr<PlayerItemGadget>>;
  // A bar for that list: the sets of which it holds most come first. Those that are based on another count for it.
  static std::vector<GadgetSetItemContext> GetGadgetSetList(const Gadgets& listed, bool onlySetsWithGadgets);
  static Gadgets GetGadgetsBySetId(const Gadgets& gadgets, const std::string& setId);  // "": all
  [[nodiscard]] static Held HoldTopBar(bool showGold = true);                          // what gadgets cost shows there
  static void OpenRecycleScreen();
};

}  // namespace Quib
