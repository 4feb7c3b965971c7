#pragma once

#include <concepts>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Morvent {

// Hints for the authoring tool, such as how to show a field or which icon an object has. The game ignores them.

struct ReadOnlyAttribute {};
struct UIStateAttribute {};  // the text is the name of a UI state, so the tool offers the known ones

ENUM(EnumFlagAttributeOption, Horizontal, Vertical);
struct EnumFlagsAttribute {
  explicit EnumFlagsAttribute(bool printBoolValue = true) : PrintBoolValue(printBoolValue) {}
  explicit EnumFlagsAttribute(EnumFlagAttributeOption option, bool printBoolValue = true)
      : Option(option), PrintBoolValue(printBoolValue) {}
  EnumFlagAttributeOption Option = EnumFlagAttributeOption::Horizontal;
  bool PrintBoolValue;
};

struct AffixAttribute {
  explicit AffixAttribute(std::string suffix) : Suffix(std::move(suffix)) {}
  // A plain bool parameter would also accept texts.
  AffixAttribute(std::string text, std::same_as<bool> auto prefixInstead) {
    (prefixInstead ? Prefix : Suffix) = std::move(text);
  }
  AffixAttribute(std::string prefix, std::string suffix) : Prefix(std::move(prefix)), Suffix(std::move(suffix)) {}
  std::string Prefix, Suffix;
};

// Names the elements of a list after one of their fields.
struct ElementNameAttribute {
  explicit ElementNameAttribute(std::string property, std::string suffix = "")
      : PropertyContainingName(std::move(property)), Suffix(std::move(suffix)) {}
  ElementNameAttribute(std::string prefix, std::string property, std::string suffix)
      : Prefix(std::move(prefix)), PropertyContainingName(std::move(property)), Suffix(std::move(suffix)) {}
  std::string Prefix, PropertyContainingName, Suffix;
};

struct ActivatedByAttribute {
  std::string TargetPropertyName;  // another field, which must not be empty
};
struct AsAssetAttribute {
  bool ShowLocationText = true;
};
struct MinMaxRangeAttribute {
  float Min = 0, Max = 0;
};
struct FontNameAttribute {};
struct AsUIStatePopupAttribute {};

struct EditorIconManager {
  NESTED_ENUM(ELabelIcon, Gray, Blue, Teal, Green, Yellow, Orange, Red, Purple)
  NESTED_ENUM(EIcon, CircleGray, CircleBlue, CircleTeal, CircleGreen, CircleYellow, CircleOrange, CircleRed,
              CirclePurple, DiamondGray, DiamondBlue, DiamondTeal, DiamondGreen, DiamondYellow, DiamondOrange,
              DiamondRed, DiamondPurple)
  static void SetIcon(const Engine::Ref<Engine::SceneObject>&, ELabelIcon) {}
  static void SetIcon(const Engine::Ref<Engine::SceneObject>&, EIcon) {}
};

}  // namespace Morvent
