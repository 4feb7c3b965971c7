#include "sdk/messaging/MessagingFileStorage.h"

#include "engine/core/Json.h"
#include "sdk/core/Providers.h"

namespace Kestrix::Messaging {

static MountPoint& Files(const std::string& identifier, const std::string& olderFolder = "") {
  auto& service = KestrixServiceFactory::GetService<MountPointService>();
  if (!olderFolder.empty()) service.AddLegacyPathForPersistentStorageIdentifier(identifier, olderFolder);
  return service.GetMountPointForLocalPersistentStorage(identifier);
}

InAppMessageFileStorage::InAppMessageFileStorage()
    : MessagingFileStorage(Files("brisomi-messaging", "Sdk/InAppMessages"), "InAppMessagesContent",
                           "InAppMessagesStats") {}
PlacementFileStorage::PlacementFileStorage()
    : MessagingFileStorage(Files("brisomi-messaging-placements"), "PlacementsContent", "Placements") {}

// ---- File errors aren't logged, since the paths contain the player's id

static std::string FolderOf(const std::string& userId) {
  return (userId.empty() ? "EMPTY" : MountPoint::NameOf(userId)) + "/";
}
std::string MessagingFileStorage::StatsFile(const std::string& userId, const std::string& id) const {
  return FolderOf(userId) + _statsFolder + "/" + MountPoint::NameOf(id);
}

std::string MessagingFileStorage::Read(const std::string& path) const {
  try {
    return _files.Exists(path) ? _files.ReadAllText(path) : "";
  } catch (const Engine::FileError&) { return ""; }
}
void MessagingFileStorage::Write(const std::string& path, const std::string& text) {
  try {
    _files.WriteAllText(path, text);
  } catch (const Engine::FileError&) {}
}

// ---- Content

void MessagingFileStorage::Store(const std::string& userId, const std::string& document) {
  Write(FolderOf(userId) + _contentFile, document);
}
std::string MessagingFileStorage::Restore(const std::string& userId) const {
  return Read(FolderOf(userId) + _contentFile);
}

void MessagingFileStorage::Reset() {
  _work.ScheduleBackgroundWork([this] {
    try {
      for (const std::string& file : _files.GetFiles()) _files.DeleteFile(file);
      for (const std::string& folder : _files.GetDirectories()) _files.DeleteDirectory(folder, true);
    } catch (const Engine::FileError&) {}  // not logged, as above
  });
}

// ---- Counts

void MessagingFileStorage::StoreStats(const std::string& id, FrequencyCapping::IFrequent& item) {
  std::string file = StatsFile(KestrixServiceFactory::GetService<UserIdProvider>().UserId.Get(), id);
  std::string stats = Engine::Json::Write(item.Frequency().Stats);
  _work.ScheduleBackgroundWork([this, file, stats] { Write(file, stats); });
}

// A damaged file is ignored. Counts of caps that have changed start again.
void MessagingFileStorage::RestoreStats(const std::string& userId, const std::string& id,
                                        FrequencyCapping::IFrequent& item) const {
  std::string stats = Read(StatsFile(userId, id));
  if (stats.empty()) return;
  try {
    item.Frequency().Stats.MergeState(Engine::Json::Read<FrequencyCapping::FrequencyState>(stats));
  } catch (const Engine::Error&) {}
}

}  // namespace Kestrix::Messaging
