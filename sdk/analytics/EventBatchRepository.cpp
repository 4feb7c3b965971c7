#include "sdk/analytics/EventBatchRepository.h"

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Utilities.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Analytics {

// Returns false for any error, since callers treat all of them alike.
template <class Work>
static bool Succeeds(const Work& work) {
  try {
    work();
    return true;
  } catch (const std::exception&) { return false; }
}

std::string EventBatchRepository::Persist(const Engine::Bytes& batchPayload, bool isPartial) {
  std::lock_guard files(_filesLock);
  if (batchPayload.empty() || int64_t(_isPartial.size()) >= _maximumPersistedBatches) return "";
  std::string id = IdGenerator::GetUniqueId();
  if (!Succeeds([&] { Write(id, isPartial, batchPayload); })) return "";
  std::lock_guard list(_listLock);
  _isPartial.emplace(id, isPartial);
  return id;
}

bool EventBatchRepository::UpdatePartialBatch(const std::string& id, const Engine::Bytes& batchPayload) {
  std::lock_guard files(_filesLock);
  auto batch = _isPartial.find(id);
  if (batch == _isPartial.end()) return false;
  return Succeeds([&] {
    Write(id, false, batchPayload);
    std::unique_lock list(_listLock);
    batch->second = false;
    list.unlock();
    Remove(id, true);
  });
}

bool EventBatchRepository::Delete(const std::string& id) {
  std::lock_guard files(_filesLock);
  return _isPartial.contains(id) && Succeeds([&] {
           // The partial file first: if it were the only one left, it would be completed and sent again.
           Remove(id, true);
           Remove(id, false);
           std::lock_guard list(_listLock);
           _isPartial.erase(id);
         });
}

Engine::Bytes EventBatchRepository::Get(const std::string& id) const {
  std::lock_guard files(_filesLock);
  Engine::Bytes payload;
  auto batch = _isPartial.find(id);
  if (batch != _isPartial.end()) Succeeds([&] { payload = Read(id, batch->second); });
  return payload;
}

std::vector<std::string> EventBatchRepository::Ids(bool arePartial) const {
  std::lock_guard list(_listLock);
  std::vector<std::string> ids;
  for (const auto& [id, isPartial] : _isPartial) {
    if (isPartial == arePartial) ids.push_back(id);
  }
  return ids;
}

// ---- Storage in files

static const std::string _batchExtension = ".batch", _batchPartialExtension = ".batchPartial";

static std::string FileOf(const std::string& id, bool isPartial) {
  return id + (isPartial ? _batchPartialExtension : _batchExtension);
}

FileBasedEventBatchRepository::FileBasedEventBatchRepository(MountPoint& mountPoint, int32_t maximumPersistedBatches)
    : EventBatchRepository(maximumPersistedBatches), _mountPoint(mountPoint) {
  for (bool isPartial : {false, true}) {
    std::string extension = FileOf("", isPartial);
    for (const std::string& file : mountPoint.GetFiles("", "*" + extension)) {
      AddKnown(file.substr(0, file.size() - extension.size()), isPartial);
    }
  }
}
void FileBasedEventBatchRepository::Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) {
  _mountPoint.WriteAllBytes(FileOf(id, isPartial), payload);
}
Engine::Bytes FileBasedEventBatchRepository::Read(const std::string& id, bool isPartial) const {
  return _mountPoint.ReadAllBytes(FileOf(id, isPartial));
}
void FileBasedEventBatchRepository::Remove(const std::string& id, bool isPartial) {
  _mountPoint.DeleteFile(FileOf(id, isPartial));
}

EventBatchRepository& EventBatchRepositoryFactory::Get(int32_t maximumPersistedBatches) {
  static const std::string identifier = "brisomi-analytics";
  try {
    auto& mountPoints = KestrixServiceFactory::GetService<MountPointService>();
    mountPoints.AddLegacyPathForPersistentStorageIdentifier(identifier, "./");  // used by earlier versions
    return KestrixServiceFactory::Make<FileBasedEventBatchRepository, EventBatchRepository>(
        mountPoints.GetMountPointForLocalPersistentStorage(identifier), maximumPersistedBatches);
  } catch (const std::exception& error) {
    if (auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi) {
      reporter->Log("Unable to get mount point with identifier \"" + identifier + "\" :: " + error.what(),
                    "BRISOMI-ANALYTICS EventBatchRepositoryFactory");
    }
    return KestrixServiceFactory::Make<VolatileMemoryBatchRepository, EventBatchRepository>(maximumPersistedBatches);
  }
}

}  // namespace Kestrix::Analytics
