#pragma once

#include <string>
#include <string_view>

namespace Quib::Battle {

// The names of the files and folders with battle data.
struct JsonVadovDataUtility {
  // The folders of one kind of content, below those that the application has.
  struct ContentFolders {
    std::string EditorStreamingVersionFolder, EditorStreamingCompressedFolder;
    std::string StreamingAssetsVersionFolder, StreamingAssetsCompressedFolder;
    std::string PersistentVersionFolder, PersistentContentFolder;
  };

  struct Global {
    struct Paths {
      static constexpr std::string_view Filename = "_global_data.json";
      static constexpr std::string_view EditorExportedDataFolder =
          "assets/new_vadov/streaming_assets_data/stats/derived_data/";
    };
  };

  struct Skills {
    struct Paths {
      static constexpr std::string_view VersionFilename = "SkillsVersion.data";
      static constexpr std::string_view CompressedFilename = "VadovSkillsCompressed.tgz";
      static constexpr std::string_view SynergyFileName = "_synergies.bytes";
      static constexpr std::string_view PromotionFileName = "_promotion.bytes";
      static constexpr std::string_view EditorBaseDataFolder =
          "assets/new_vadov/streaming_assets_data/skills/base_data/";
      static constexpr std::string_view EditorExportedDataFolder =
          "assets/new_vadov/streaming_assets_data/skills/derived_data/";
      static constexpr std::string_view EditorCompressedDataFolder =
          "assets/new_vadov/streaming_assets_data/skills/compressed/";
      static constexpr std::string_view EditorStreamingAssetsFolder = "StreamingAssets/SkillsData/";
      static constexpr std::string_view InitialDataFolder = "SkillsData/";
      static constexpr std::string_view JSON_SKILL_FOLDER =
          "assets/new_vadov/streaming_assets_data/skills/derived_data";
      static constexpr std::string_view SKILL_MAPPER = "_skill_mapper";
      static constexpr std::string_view SYNERGY_FILE = "_synergies";
      static constexpr std::string_view PROMOTION_FILE = "_promotion";
      static ContentFolders GetFolders(const std::string& dataFolder, const std::string& shippedFolder,
                                       const std::string& persistentDataFolder);
    };
    // Skills whose ids are the same up to the "_" before their last digit are in one file. Throws ArgumentError for an
    // id with a digit and no "_" before it.
    static std::string GetLegacySkillGroupKey(std::string_view skillId);   // "fox_strike_2": "fox_strike"
    static std::string GetCurrentSkillGroupKey(std::string_view skillId);  // "ac_fox_strike"
  };

  struct Stats {
    struct Paths {
      static constexpr std::string_view BaseFilename = "combat_attributes.json";
      static constexpr std::string_view ExportedLegacyFilename = "temp_combat_attributes_v2.json";
      static constexpr std::string_view VersionFilename = "StatsVersion.data";
      static constexpr std::string_view CompressedFilename = "VadovStatsCompressed.tgz";
      static constexpr std::string_view EditorBaseDataFolder =
          "assets/new_vadov/streaming_assets_data/stats/base_data/";
      static constexpr std::string_view EditorExportedDataFolder =
          "assets/new_vadov/streaming_assets_data/stats/derived_data/";
      static constexpr std::string_view EditorCompressedDataFolder =
          "assets/new_vadov/streaming_assets_data/stats/compressed/";
      static constexpr std::string_view InitialDataFolder = "StatsData/";
      static constexpr std::string_view JSON_STATS_FOLDER = "assets/new_vadov/streaming_assets_data/stats/derived_data";
      static ContentFolders GetFolders(const std::string& dataFolder, const std::string& shippedFolder,
                                       const std::string& persistentDataFolder);
    };
  };
};

}  // namespace Quib::Battle
