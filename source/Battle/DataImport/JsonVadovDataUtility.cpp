#include "source/Battle/DataImport/JsonVadovDataUtility.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

using Utility = JsonVadovDataUtility;

static Utility::ContentFolders GetContentFolders(const std::string& content, const std::string& dataFolder,
                                                 const std::string& shippedFolder,
                                                 const std::string& persistentDataFolder) {
  const std::string data = "/VadovData/";
  return {dataFolder + "/StreamingAssets" + data,
          dataFolder + "/StreamingAssets" + data + content,
          shippedFolder + data,
          shippedFolder + data + content,
          persistentDataFolder + data,
          persistentDataFolder + data + content};
}

Utility::ContentFolders Utility::Skills::Paths::GetFolders(const std::string& dataFolder,
                                                           const std::string& shippedFolder,
                                                           const std::string& persistentDataFolder) {
  return GetContentFolders("Skills/", dataFolder, shippedFolder, persistentDataFolder);
}

Utility::ContentFolders Utility::Stats::Paths::GetFolders(const std::string& dataFolder,
                                                          const std::string& shippedFolder,
                                                          const std::string& persistentDataFolder) {
  return GetContentFolders("Stats/", dataFolder, shippedFolder, persistentDataFolder);
}

std::string Utility::Skills::GetLegacySkillGroupKey(std::string_view skillId) {
  size_t digit = skillId.find_last_of("0123456789");
  if (digit == std::string_view::npos) return std::string(skillId);
  size_t end = skillId.rfind('_', digit);
  if (end == std::string_view::npos) {
    throw Engine::ArgumentError("The skill '" + std::string(skillId) + "' belongs to no group.", "skillId");
  }
  return std::string(skillId.substr(0, end));
}

std::string Utility::Skills::GetCurrentSkillGroupKey(std::string_view skillId) {
  return "ac_" + GetLegacySkillGroupKey(skillId);
}

}  // namespace Quib::Battle
