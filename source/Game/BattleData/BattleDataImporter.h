#pragma once

#include <string>
#include <vector>

namespace Quib {

// Turns the designers' files into data assets for the two bundles that contain the game's battle data.
struct BattleDataImporter {
  struct Assets {
    std::vector<std::string> Stats, Skills;  // the files for each bundle
  };
  static Assets Import(const std::string& jsonFolder, const std::string& assetFolder);  // an error names the file
};

}  // namespace Quib
