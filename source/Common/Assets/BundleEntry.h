#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

// A bundle that ships with the game, as the package's own list describes it.
struct AssetFileSystemEntry {
  std::string BundleName;
  uint32_t IntegrityCheck = 0, CRC = 0;
  std::string Hash;

  std::string ToString() const;                              // as the line of a BundleEntry
  bool operator==(const AssetFileSystemEntry& other) const;  // names in any letter case
  RECORD(AssetFileSystemEntry)
};
struct AssetFileSystemEntryListContainer {
  std::vector<AssetFileSystemEntry> List;
  RECORD(AssetFileSystemEntryListContainer)
};

// A content bundle in the server's lists, on the device, or being downloaded. The object is shared, and the download
// queue marks it.
struct BundleEntry {
  NESTED_ENUM(Types, StandardBundle = 0, AssetBundles = 1, SkillsBundles = 2, StatsBundles = 3, FtueBundles = 4);
  NESTED_ENUM(Statuses, DoNotDownload = 0, OptionalContent = 1, MandatoryContent = 2, InitialContent = 3);
  NESTED_ENUM(Priorities, VeryLow = 0, Low = 1, Medium = 2, High = 3, VeryHigh = 4, MainBundle = 5);

  std::string LocalPath;               // "ui/atlas/charactertags": its name, and its file in a folder of bundles
  Types Type = Types::StandardBundle;  // which list it comes from
  Statuses Status = Statuses::DoNotDownload;
  Priorities Priority = Priorities::VeryLow;
  int32_t Size = 0;              // bytes
  uint32_t IntegrityCheck = 0;   // CRC-32 of the whole file
  uint32_t CRC = 0;              // the engine's own check sum of what is inside; 0 for manifests
  std::string Hash;              // the engine's, of what is inside
  bool ContainsBlocker = false;  // a caller waited for the bundle when it was last queued

  BundleEntry() = default;
  BundleEntry(std::string localPath, uint32_t integrityCheck, uint32_t crc, std::string hash);
  explicit BundleEntry(const AssetFileSystemEntry& entry);
  // As a build lists it; its labels name status and priority.
  BundleEntry(std::string localPath, bool isMainBundle, Types bundleType, const std::vector<std::string>& labels,
              int64_t size, uint32_t integrityCheck, uint32_t crc, std::string hash);

  // Returns the member of T that one of the labels names; the first such label counts.
  template <class T>
  static T GetEnumFlag(const std::vector<std::string>& labels, T defaultValue) {
    for (const std::string& label : labels) {
      for (const auto& [value, name] : TableOf(T()).All()) {
        if (name == label) return T(value);
      }
    }
    return defaultValue;
  }

  // Names come from outside. Rejects one that leads out of its folder, or would break a list.
  bool HasSafeName() const;
  // Its file in the folder of downloads. Throws ArgumentError for a name that leads out of it.
  std::string DownloadPath() const;
  std::string ToString() const;  // "name|integrity check|crc|hash", a line of the list of what is on the device
  std::string ToDebugString() const;
  bool operator==(const BundleEntry& other) const;  // the same file: name and both check sums
  RECORD(BundleEntry)
};
using BundleEntryRef = std::shared_ptr<BundleEntry>;

}  // namespace Quib
