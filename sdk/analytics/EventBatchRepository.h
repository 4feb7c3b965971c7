#pragma once

#include <map>
#include <mutex>

#include "engine/core/Any.h"
#include "sdk/core/MountPoint.h"

namespace Kestrix::Analytics {

// The batches that the collector hasn't taken yet, packed, each under an id. A partial one was made before the
// collector knew the device. Any thread; nothing throws.
class EventBatchRepository : public Engine::Object {
 public:
  explicit EventBatchRepository(int32_t maximumPersistedBatches) : _maximumPersistedBatches(maximumPersistedBatches) {}

  std::string Persist(const Engine::Bytes& batchPayload, bool isPartial);  // the new id; "": full, or can't be stored
  bool UpdatePartialBatch(const std::string& id, const Engine::Bytes& batchPayload);  // makes it a full one
  bool Delete(const std::string& id);
  std::vector<std::string> PersistedBatches() const { return Ids(false); }
  std::vector<std::string> PersistedPartialBatches() const { return Ids(true); }
  Engine::Bytes Get(const std::string& id) const;  // none: it can't be read

 protected:
  void AddKnown(const std::string& id, bool isPartial) { _isPartial.emplace(id, isPartial); }

 private:
  virtual void Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) = 0;
  virtual Engine::Bytes Read(const std::string& id, bool isPartial) const = 0;
  virtual void Remove(const std::string& id, bool isPartial) = 0;  // absent: nothing
  std::vector<std::string> Ids(bool arePartial) const;

  const int32_t _maximumPersistedBatches;
  mutable std::mutex _filesLock;  // held while a file is written or read, however long a slow disk takes
  mutable std::mutex _listLock;   // held for a moment: who changes the list has both, who reads it needs only one
  std::map<std::string, bool> _isPartial;
};

// A file a batch. Where a rewritten batch has left both its files, the full one counts.
class FileBasedEventBatchRepository : public EventBatchRepository {
 public:
  FileBasedEventBatchRepository(MountPoint& mountPoint, int32_t maximumPersistedBatches);

 private:
  void Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) override;
  Engine::Bytes Read(const std::string& id, bool isPartial) const override;
  void Remove(const std::string& id, bool isPartial) override;

  MountPoint& _mountPoint;
};

// For a device whose files can't be had: lasts as long as the program.
class VolatileMemoryBatchRepository : public EventBatchRepository {
 public:
  using EventBatchRepository::EventBatchRepository;

 private:
  using Place = std::pair<std::string, bool>;

  void Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) override {
    _payloads[{id, isPartial}] = payload;
  }
  Engine::Bytes Read(const std::string& id, bool isPartial) const override { return _payloads.at({id, isPartial}); }
  void Remove(const std::string& id, bool isPartial) override { _payloads.erase({id, isPartial}); }

  std::map<Place, Engine::Bytes> _payloads;
};

struct EventBatchRepositoryFactory {
  // Of the application, in files if these can be had.
  static EventBatchRepository& Get(int32_t maximumPersistedBatches);
};

}  // namespace Kestrix::Analytics
