#pragma once

#include <string>
#include <string_view>

namespace Quib {

// Where the tutorial's content lies: the names of its files and folders.
struct TutorialContentConstants {
  static constexpr std::string_view BaseFilenameSO = "ftue_models.asset", BaseFilename = "ftue_models.json",
                                    HumanReadableFtueModelsFilename = "human_readable_ftue_models.json",
                                    VersionFilename = "FtueVersion.data",
                                    CompressedFilename = "FtueModelsCompressed.tgz";

  static constexpr std::string_view InitialDataFolder = "FtueData/";
  // While the game is made.
  static constexpr std::string_view EditorStreamingVersionFolder = "Assets/FtueData/",
                                    EDITOR_EXPORTED_BUNDLES_FOLDER = "Assets/FtueData/Content/";
  // What ships with the game, and what it may write.
  static std::string StreamingAssetsVersionFolder();
  static std::string StreamingAssetsCompressedFolder();
  static std::string PersistentVersionFolder();
  static std::string PersistentContentFolder();
};

}  // namespace Quib
