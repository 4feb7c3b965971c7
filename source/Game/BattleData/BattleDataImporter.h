#pragma once

#include <string>
#include <vector>

namespace Quib {

// Makes data assets of the designers' files, for the two bundles that bring the battle data to the game.
struct BattleDataImporter {
  struct Assets {
    std::vector<std::string> Stats, Skills;  // the files that belong into each bundle
  };
  static Assets Import(const std::string& jsonFolder, const std::string& assetFolder);  // an error names the file
};

}  // namespace Quib
