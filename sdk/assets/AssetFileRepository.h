#pragma once

#include "sdk/core/MountPoint.h"

namespace Kestrix::Assets {

// The files themselves, one for each name. Any thread. An empty name: ArgumentError.
class AssetFileRepository : public Engine::Object {
 public:
  AssetFileRepository();
  bool StoreAsset(const std::string& name, const Engine::Bytes& data);   // false: it is empty, or can't be written
  bool UpdateAsset(const std::string& name, const Engine::Bytes& data);  // whatever was there; false: can't be written
  bool DeleteAsset(const std::string& name);                             // false: there was none
  bool ExistsAsset(const std::string& name) const;
  Engine::Bytes GetAssetData(const std::string& name) const;
  std::string GetFullAssetPath(const std::string& name) const;  // also of one that is not there

 private:
  bool Write(const std::string& name, const Engine::Bytes& data, const std::string& doing);

  MountPoint& _mountPoint;
};

}  // namespace Kestrix::Assets
