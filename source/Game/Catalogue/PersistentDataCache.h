#pragma once

#include "client/Record.h"
#include "engine/core/Routine.h"

namespace Quib {

// An answer of the server that the device keeps from one start to the next, with the version that it is of. Files that
// were cut, changed or never finished count as none, and so do those of a game that knew other fields.
class PersistentDataCache {
 public:
  using Record = std::shared_ptr<const Client::TBase>;

  PersistentDataCache(const Client::RecordTable& table, const std::string& fileName,
                      const std::string& versionFileName);  // "": its owner asks for no version

  bool HasCache() const;
  std::string GetCachedVersion() const;                                 // "": there is none
  Engine::Operation<Record> LoadDataAsync() const;                      // null: the file counts as none, and is gone
  void SaveDataAsync(Record record, const std::string& version) const;  // if several run at once, the last call counts
  void DeleteCache() const;

 private:
  Record Load() const;
  void Save(const Client::TBase& record, const std::string& version, int32_t turn) const;

  const Client::RecordTable& _table;
  std::string _dataPath, _compressedDataPath, _dataVersionPath, _checkPath;
};

}  // namespace Quib
