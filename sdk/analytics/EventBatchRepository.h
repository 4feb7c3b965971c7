#pragma once

#include <map>
#include <mutex>

#include "engine/core/Any.h"
#include "sdk/core/MountPoint.h"

namespace Kestrix::Analytics {

// Stores the batches that the collector hasn't received yet, each under an id. A partial batch was created before the
// device was registered. Thread-safe; never throws.
class EventBatchRepository : public Engine::Object {
 public:
  explicit EventBatchRepository(int32_t maximumPersistedBatches) : _maximumPersistedBatches(maximumPersistedBatches) {}

  std::string Persist(const Engine::Bytes& batchPayload, bool isPartial);  // the new id; "": full, or can't be stored
  bool UpdatePartialBatch(const std::string& id, const Engine::Bytes& batchPayload);  // completes the batch
  bool Delete(const std::string& id);
  std::vector<std::string> PersistedBatches() const { return Ids(false); }
  std::vector<std::string> PersistedPartialBatches() const { return Ids(true); }
  Engine::Bytes Get(const std::string& id) const;  // empty if it can't be read

 protected:
  void AddKnown(const std::string& id, bool isPartial) { _isPartial.emplace(id, isPartial); }

 private:
  virtual void Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) = 0;
  virtual Engine::Bytes Read(const std::string& id, bool isPartial) const = 0;
  virtual void Remove(const std::string& id, bool isPartial) = 0;  // ignores a missing batch
  std::vector<std::string> Ids(bool arePartial) const;

  const int32_t _maximumPersistedBatches;
  mutable std::mutex _filesLock;  // held during file access, which may be slow
  mutable std::mutex _listLock;   // held briefly; writing the list needs both locks, reading it only one
  std::map<std::string, bool> _isPartial;
};

// Stores one file per batch. If both files of an updated batch exist, the complete one counts.
class FileBasedEventBatchRepository : public EventBatchRepository {
 public:
  FileBasedEventBatchRepository(MountPoint& mountPoint, int32_t maximumPersistedBatches);

 private:
  void Write(const std::string& id, bool isPartial, const Engine::Bytes& payload) override;
  Engine::Bytes Read(const std::string& id, bool isPartial) const override;
  void Remove(const std::string& id, bool isPartial) override;

  MountPoint& _mountPoint;
};

// For devices on which files can't be used: the batches are lost at the end of the program.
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
  // Creates the application's repository, in files if possible.
  static EventBatchRepository& Get(int32_t maximumPersistedBatches);
};

}  // namespace Kestrix::Analytics
