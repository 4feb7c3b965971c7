#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Common/Util/SharedGuard.h"

namespace Quib {

class GICharacterAttributeData;
class PlayerItemGadget;

// What a portrait shows of a character's gadgets.
struct GadgetSetUIData {
  std::string GadgetSetIconPath;  // empty: no icon
  int32_t MinGadgetLevel = -1;    // the lowest level among them
  bool HasNoGadgets = true;
  bool IsGear = false;  // the gadgets form no set
};

// A set in the bar of sets.
struct GadgetSetItemContext {
  std::string GadgetSetId, GadgetSetIconPath;
  int32_t GadgetsAmount = 0;  // in the list beside the bar, including sets based on this one
  bool operator==(const GadgetSetItemContext&) const = default;
};

struct GadgetsUIHelper {
  static constexpr const char *GEAR_ATLAS = "Assets/UI/Atlas/MainUI.spriteatlas", *GEAR_SPRITE = "gadget_icon";

  static GadgetSetUIData GetGadgetSetAndMinGadgetLevel(const std::string& characterId);  // of the player's character
  static GadgetSetUIData GetOpponentGadgetSetAndMinGadgetLevel(const GICharacterAttributeData& character);

  // ---- For screens with a list of gadgets

  using Gadgets = std::vector<std::shared_ptr<PlayerItemGadget>>;
  // The sets for a bar above that list, those with the most gadgets first. Sets with a base are counted with their
  // base.
  static std::vector<GadgetSetItemContext> GetGadgetSetList(const Gadgets& listed, bool onlySetsWithGadgets);
  static Gadgets GetGadgetsBySetId(const Gadgets& gadgets, const std::string& setId);  // an empty id: all
  // Shows the currencies and materials that gadgets cost.
  [[nodiscard]] static SharedGuard HoldTopBar(bool showGold = true);
  static void OpenRecycleScreen();
};

}  // namespace Quib
