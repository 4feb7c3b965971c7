#pragma once

#include "sdk/core/MountPoint.h"

namespace Kestrix::Assets {

// Stores the files by name. Thread-safe. Throws ArgumentError for an empty name.
class AssetFileRepository : public Engine::Object {
 public:
  AssetFileRepository();
  bool StoreAsset(const std::string& name, const Engine::Bytes& data);   // false: it is empty, or can't be written
  bool UpdateAsset(const std::string& name, const Engine::Bytes& data);  // overwrites; false if it can't be written
  bool DeleteAsset(const std::string& name);                             // false if it doesn't exist
  bool ExistsAsset(const std::string& name) const;
  Engine::Bytes GetAssetData(const std::string& name) const;
  std::string GetFullAssetPath(const std::string& name) const;  // also for a file that doesn't exist

 private:
  bool Write(const std::string& name, const Engine::Bytes& data, const std::string& doing);

  MountPoint& _mountPoint;
};

}  // namespace Kestrix::Assets
