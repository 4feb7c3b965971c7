#pragma once

#include "client/Record.h"
#include "engine/core/Routine.h"

namespace Quib {

// Stores a response of the server on the device with its version, for the next start of the game. Files that are
// incomplete or damaged are ignored, and so are those of a game version with other fields.
class PersistentDataCache {
 public:
  using Record = std::shared_ptr<const Client::TBase>;

  PersistentDataCache(const Client::RecordTable& table, const std::string& fileName,
                      const std::string& versionFileName);  // "" if no version is needed

  bool HasCache() const;
  std::string GetCachedVersion() const;                                 // "" if nothing is stored
  Engine::Operation<Record> LoadDataAsync() const;                      // null without a valid file
  void SaveDataAsync(Record record, const std::string& version) const;  // if several run at once, the last call wins
  void DeleteCache() const;

 private:
  Record Load() const;
  void Save(const Client::TBase& record, const std::string& version, int32_t turn) const;

  const Client::RecordTable& _table;
  std::string _dataPath, _compressedDataPath, _dataVersionPath, _checkPath;
};

}  // namespace Quib
