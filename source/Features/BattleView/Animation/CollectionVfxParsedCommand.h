#pragma once

#include <array>
#include <string>
#include <vector>

namespace Quib {

// "collection_vfx stars FX_loc1 fixed": an effect in the clips of prizes. Battles don't know this command.
class CollectionVfxParsedCommand {
 public:
  static constexpr const char* COMMAND_FUNCTION = "collection_vfx";
  static constexpr const char* CHARACTER_TARGET_NAME = "Character";
  static constexpr std::array CommonTargets{"Character", "FX_loc", "FX_loc1", "FX_loc2", "FX_loc3", "Prop"};

  std::string VfxName;
  std::string TargetName = CHARACTER_TARGET_NAME;  // a child of the model, or the model itself
  bool IsFixed = false;                            // the effect doesn't move with the model

  bool TryParseCommand(const std::string& command);  // false: there are no arguments, and the fields are unchanged
  void ParseArgs(const std::vector<std::string>& args);
  void Reset() { *this = {}; }
  std::string Compile() const;  // the arguments, for the authors' tools
};

}  // namespace Quib
