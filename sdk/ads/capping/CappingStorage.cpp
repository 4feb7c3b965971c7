/*
 * Keeps the counts as JSON in a folder for each player. Store writes a list of entries under
 * "stats" and Restore reads it back into a map, so both must use the same keys. FileOf gives both
 * the path.
 */
#include "sdk/ads/capping/CappingStorage.h"

#include "engine/core/Json.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

CappingStorage::CappingStorage()
    : _files(KestrixServiceFactory::GetService<MountPointService>().GetMountPointForLocalPersistentStorage(
          "brisomi-ads")) {}

// File errors aren't logged, since the path contains the player's id.
static const std::string _folder = "AdsStats";
static std::string FileOf(const std::string& userId) {
  // An empty id gets a folder name of its own, so the path has no empty part.
  return _folder + "/" + (userId.empty() ? "EMPTY" : MountPoint::NameOf(userId)) + "/AdsStatsContent";
}

void CappingStorage::Store(const std::string& userId, const AdsUserStats& stats) {
  Engine::ValueList list;
  for (const auto& [id, state] : stats) list.push_back(Engine::ValueMap{{"id", id}, {"frequencyState", state}});
  try {
    _files.WriteAllText(FileOf(userId), Engine::Json::Write(Engine::ValueMap{{"stats", list}}));
  } catch (const Engine::FileError&) {}
}

void CappingStorage::Reset() {
  try {
    // Removes the folder with everything in it; counts in the memory of CappingService stay.
    if (_files.Exists(_folder)) _files.DeleteDirectory(_folder, true);
  } catch (const Engine::FileError&) {}
}

AdsUserStats CappingStorage::Restore(const std::string& userId) const {
  // Engine::Error also covers damaged JSON. The entries read until then are dropped, so the result
  // is complete or empty.
  try {
    const std::string file = FileOf(userId);
    if (!_files.Exists(file)) return {};
    AdsUserStats stats;
    const Engine::Any list = Engine::Json::Parse(_files.ReadAllText(file))["stats"];
    for (size_t i = 0; i < list.Count(); ++i) {
      stats[list[i]["id"].ToText()] = Engine::FromAny<FrequencyCapping::FrequencyState>(list[i]["frequencyState"]);
    }
    return stats;
  } catch (const Engine::Error&) { return {}; }
}

}  // namespace Kestrix::Ads
