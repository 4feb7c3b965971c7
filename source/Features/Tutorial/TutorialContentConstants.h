#pragma once

#include <string>
#include <string_view>

namespace Quib {

// The names of the files and folders that contain the tutorial's content.
struct TutorialContentConstants {
  static constexpr std::string_view BaseFilenameSO = "ftue_models.asset", BaseFilename = "ftue_models.json",
                                    HumanReadableFtueModelsFilename = "human_readable_ftue_models.json",
                                    VersionFilename = "FtueVersion.data",
                                    CompressedFilename = "FtueModelsCompressed.tgz";

  static constexpr std::string_view InitialDataFolder = "FtueData/";
  // Used only while the game is developed.
  static constexpr std::string_view EditorStreamingVersionFolder = "Assets/FtueData/",
                                    EDITOR_EXPORTED_BUNDLES_FOLDER = "Assets/FtueData/Content/";
  // The folders that ship with the game, and those to which the game can write.
  static std::string StreamingAssetsVersionFolder();
  static std::string StreamingAssetsCompressedFolder();
  static std::string PersistentVersionFolder();
  static std::string PersistentContentFolder();
};

}  // namespace Quib
