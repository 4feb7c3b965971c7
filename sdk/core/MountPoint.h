#pragma once

#include <map>
#include <mutex>

#include "engine/core/Any.h"

namespace Kestrix {

// A module's own folder. Paths are relative to it and stay inside: else ArgumentError. Any thread; one file operation
// at a time in the whole process; failures are FileError. What is written appears whole or not at all; what is
// appended doesn't.
class MountPoint : public Engine::Object {
 public:
  explicit MountPoint(std::string root);  // made if need be
  // What a file for this id is called, whatever the id is: the id itself where it can be a name.
  static std::string NameOf(const std::string& id);

  int64_t UsedStorage() const;  // bytes in all its files
  bool Exists(const std::string& path) const;
  std::vector<std::string> GetFiles(const std::string& path = "", const std::string& searchPattern = "*") const;
  std::vector<std::string> GetDirectories(const std::string& path = "", const std::string& searchPattern = "*") const;

  // Texts lie in UTF-8. One that is written in an encoding by name, "UTF-8" or "UTF-16LE", begins with the encoding's
  // mark. A reader goes by the mark, and only without one by the encoding that is named.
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
  void MoveFile(const std::string& source, const std::string& destination);  // never over another
  void MoveDirectory(const std::string& source, const std::string& destination);
  // The source takes the destination's place. What stood there is kept as the backup, if one is named.
  void Replace(const std::string& source, const std::string& destination, const std::string& backup = "");
  void DeleteFile(const std::string& path);  // absent: nothing
  void CreateDirectory(const std::string& path);
  void DeleteDirectory(const std::string& path, bool recursive = false);

  std::string ConvertRelativeMountPointPathToFullPath(const std::string& path) const;  // "": the folder itself
  std::string ConvertFullPathToRelativeMountPointPath(const std::string& fullPath) const;
  std::string GetDirectoryRoot(const std::string& path) const;  // the volume that holds it: "/"

 private:
  std::vector<std::string> Children(const std::string& path, const std::string& searchPattern, bool wantsFolders) const;

  std::string _root;
};

// Gives each module its folder, below one that stays and one that the device may empty.
class MountPointService : public Engine::Object {
 public:
  MountPointService();  // OutOfRangeError where files have no place

  // Always the same for an identifier: "brisomi-analytics".
  MountPoint& GetMountPointForLocalPersistentStorage(const std::string& identifier);
  MountPoint& GetMountPointForLocalTemporaryStorage(const std::string& identifier);
  static constexpr bool IsExternalMountPointSupported = true;
  Engine::Owned<MountPoint> GetMountPointForExternalStorage(const std::string& path) const;  // absent: FileError
  // Where an earlier version had the files; before the mount point is asked for, and only once.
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
