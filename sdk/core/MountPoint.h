#pragma once

#include <map>
#include <mutex>

#include "engine/core/Any.h"

namespace Kestrix {

// A module's own folder. Paths are relative to it; one that leaves the folder throws ArgumentError. Thread-safe: all
// mount points share one lock, so there is only one file operation at a time. Errors throw FileError. A written file is
// complete or unchanged, but an appended text may be incomplete.
class MountPoint : public Engine::Object {
 public:
  explicit MountPoint(std::string root);  // creates the folder if necessary
  // Returns a valid file name for any id: the id itself if possible.
  static std::string NameOf(const std::string& id);

  int64_t UsedStorage() const;  // total size of its files in bytes
  bool Exists(const std::string& path) const;
  std::vector<std::string> GetFiles(const std::string& path = "", const std::string& searchPattern = "*") const;
  std::vector<std::string> GetDirectories(const std::string& path = "", const std::string& searchPattern = "*") const;

  // Texts are written as UTF-8 without a byte-order mark, or in the named encoding, "UTF-8" or "UTF-16LE", with its
  // mark. When reading, the mark determines the encoding; only without one, the named encoding is used.
  std::string ReadAllText(const std::string& path, const std::string& encoding = "UTF-8") const;
  std::vector<std::string> ReadAllLines(const std::string& path, const std::string& encoding = "UTF-8") const;
  Engine::Bytes ReadAllBytes(const std::string& path) const;
  void WriteAllText(const std::string& path, std::string_view contents, const std::string& encoding = "");
  void WriteAllLines(const std::string& path, const std::vector<std::string>& contents,
                     const std::string& encoding = "");
  void WriteAllBytes(const std::string& path, const Engine::Bytes& bytes);
  void AppendAllText(const std::string& path, std::string_view contents);
  void AppendAllLines(const std::string& path, const std::vector<std::string>& contents);

  void Copy(const std::string& source, const std::string& destination, bool overwrite = false);
  void MoveFile(const std::string& source, const std::string& destination);  // never overwrites a file
  void MoveDirectory(const std::string& source, const std::string& destination);
  // Keeps the old destination as `backup` if that is given.
  void Replace(const std::string& source, const std::string& destination, const std::string& backup = "");
  void DeleteFile(const std::string& path);  // ignores a missing file
  void CreateDirectory(const std::string& path);
  void DeleteDirectory(const std::string& path, bool recursive = false);

  std::string ConvertRelativeMountPointPathToFullPath(const std::string& path) const;  // "": the folder itself
  std::string ConvertFullPathToRelativeMountPointPath(const std::string& fullPath) const;
  std::string GetDirectoryRoot(const std::string& path) const;  // the volume that contains it: "/"

 private:
  std::vector<std::string> Children(const std::string& path, const std::string& searchPattern, bool wantsFolders) const;

  std::string _root;
};

// Provides each module with a persistent folder and a temporary one, which the device may delete.
class MountPointService : public Engine::Object {
 public:
  MountPointService();  // throws OutOfRangeError on an unsupported platform

  // Returns the same folder for the same identifier, such as "brisomi-analytics".
  MountPoint& GetMountPointForLocalPersistentStorage(const std::string& identifier);
  MountPoint& GetMountPointForLocalTemporaryStorage(const std::string& identifier);
  static constexpr bool IsExternalMountPointSupported = true;
  Engine::Owned<MountPoint> GetMountPointForExternalStorage(const std::string& path) const;  // FileError if missing
  // Sets the folder used by earlier versions. Call it once, before the mount point is requested.
  void AddLegacyPathForPersistentStorageIdentifier(const std::string& identifier, const std::string& relativePath);
  void AddLegacyPathForTemporalStorageIdentifier(const std::string& identifier, const std::string& relativePath);
  int64_t LocalPersistentUsedStorage() const { return _persistent.Root.UsedStorage(); }
  int64_t LocalTemporaryUsedStorage() const { return _temporary.Root.UsedStorage(); }

 private:
  struct Storage {
    explicit Storage(const std::string& root);
    MountPoint& Get(const std::string& identifier);
    void AddLegacyPath(const std::string& identifier, const std::string& relativePath);

    MountPoint Root;
    std::mutex Lock;
    std::map<std::string, Engine::Owned<MountPoint>> MountPoints;
    std::map<std::string, std::string> LegacyPaths;
  };
  Storage _persistent, _temporary;
};

}  // namespace Kestrix
