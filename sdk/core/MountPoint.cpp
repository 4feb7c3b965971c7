#include "sdk/core/MountPoint.h"

#include <fnmatch.h>

#include <filesystem>

#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/files/Unfinished.h"
#include "sdk/core/EngineFacade.h"

namespace Kestrix {

namespace fs = std::filesystem;
using Engine::Files;

namespace {

// Locked during each file operation of any mount point.
struct FileSystemLock : std::lock_guard<std::recursive_mutex> {
  FileSystemLock() : lock_guard(Mutex) {}
  static inline std::recursive_mutex Mutex;
};

void Check(const std::error_code& code, const std::string& path) {
  if (code) throw Engine::FileError(path + ": " + code.message() + ".", path, code);
}

std::string Lines(const std::vector<std::string>& contents) {
  std::string text;
  for (const std::string& line : contents) text += line + "\n";
  return text;
}

std::string Absolute(const std::string& path) {
  if (path.empty()) throw Engine::ArgumentError("A folder has no path.", "fullPath");
  fs::path normal = fs::absolute(path).lexically_normal();
  return (normal.has_filename() ? normal : normal.parent_path()).string();
}

}  // namespace

// An id that can't be used unchanged gets a name that begins with a dot. An unchanged id never does, so all names are
// unique.
std::string MountPoint::NameOf(const std::string& id) {
  bool isPlain = !id.empty() && id.size() <= 200 && !id.starts_with('.') &&
                 !id.ends_with(Engine::UnfinishedExtension) &&
                 id.find_first_of(std::string_view("/\0", 2)) == std::string::npos;
  return isPlain ? id : "." + Engine::Hex(Engine::Digest("sha256", id));
}

MountPoint::MountPoint(std::string root) : _root(Absolute(root)) { CreateDirectory(""); }

std::string MountPoint::ConvertRelativeMountPointPathToFullPath(const std::string& path) const {
  bool isRoot = path.find_first_not_of(' ') == std::string::npos || fs::path(path).lexically_normal() == ".";
  return isRoot ? _root : Files::Inside(_root, path);
}
std::string MountPoint::ConvertFullPathToRelativeMountPointPath(const std::string& fullPath) const {
  std::string relative = fs::path(fullPath).lexically_relative(_root).string();
  return relative == "." ? "" : relative;
}
std::string MountPoint::GetDirectoryRoot(const std::string& path) const {
  return fs::path(ConvertRelativeMountPointPathToFullPath(path)).root_path().string();
}

// ---- Queries

int64_t MountPoint::UsedStorage() const {
  FileSystemLock lock;
  int64_t size = 0;
  std::error_code code;
  for (fs::recursive_directory_iterator at(_root, code), end; !code && at != end; at.increment(code)) {
    if (at->is_regular_file(code)) size += int64_t(at->file_size(code));
  }
  Check(code, _root);
  return size;
}

bool MountPoint::Exists(const std::string& path) const {
  FileSystemLock lock;
  return Files::Exists(ConvertRelativeMountPointPathToFullPath(path));
}

std::vector<std::string> MountPoint::Children(const std::string& path, const std::string& searchPattern,
                                              bool wantsFolders) const {
  std::string folder = ConvertRelativeMountPointPathToFullPath(path);
  FileSystemLock lock;
  std::error_code code;
  std::vector<std::string> found;
  for (const auto& entry : fs::directory_iterator(folder, code)) {
    bool fits = fnmatch(searchPattern.c_str(), entry.path().filename().c_str(), 0) == 0;
    if (fits && entry.is_directory() == wantsFolders) {
      found.push_back(ConvertFullPathToRelativeMountPointPath(entry.path()));
    }
  }
  Check(code, folder);
  std::ranges::sort(found);
  return found;
}
std::vector<std::string> MountPoint::GetFiles(const std::string& path, const std::string& searchPattern) const {
  return Children(path, searchPattern, false);
}
std::vector<std::string> MountPoint::GetDirectories(const std::string& path, const std::string& searchPattern) const {
  return Children(path, searchPattern, true);
}

// ---- Reading and writing

std::string MountPoint::ReadAllText(const std::string& path, const std::string& encoding) const {
  const Engine::Bytes bytes = ReadAllBytes(path);
  return Engine::DecodeByMark({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, encoding);
}
std::vector<std::string> MountPoint::ReadAllLines(const std::string& path, const std::string& encoding) const {
  return Engine::SplitLines(ReadAllText(path, encoding));
}
Engine::Bytes MountPoint::ReadAllBytes(const std::string& path) const {
  FileSystemLock lock;
  return Files::ReadBytes(ConvertRelativeMountPointPathToFullPath(path));
}
void MountPoint::WriteAllText(const std::string& path, std::string_view contents, const std::string& encoding) {
  const std::string encoded = encoding.empty() ? std::string(contents) : Engine::Encode(contents, encoding);
  FileSystemLock lock;
  Files::Write(ConvertRelativeMountPointPathToFullPath(path), encoded);
}
void MountPoint::WriteAllLines(const std::string& path, const std::vector<std::string>& contents,
                               const std::string& encoding) {
  WriteAllText(path, Lines(contents), encoding);
}
void MountPoint::WriteAllBytes(const std::string& path, const Engine::Bytes& bytes) {
  FileSystemLock lock;
  Files::Write(ConvertRelativeMountPointPathToFullPath(path), bytes);
}
void MountPoint::AppendAllText(const std::string& path, std::string_view contents) {
  FileSystemLock lock;
  Files::Append(ConvertRelativeMountPointPathToFullPath(path), contents);
}
void MountPoint::AppendAllLines(const std::string& path, const std::vector<std::string>& contents) {
  AppendAllText(path, Lines(contents));
}

// ---- Operations on whole files and folders

void MountPoint::Copy(const std::string& source, const std::string& destination, bool overwrite) {
  std::string from = ConvertRelativeMountPointPathToFullPath(source);
  std::string to = ConvertRelativeMountPointPathToFullPath(destination);
  FileSystemLock lock;
  if (!overwrite && Files::Exists(to)) Check(std::make_error_code(std::errc::file_exists), to);
  Files::Write(to, Files::ReadBytes(from));
}

void MountPoint::MoveFile(const std::string& source, const std::string& destination) {
  std::string from = ConvertRelativeMountPointPathToFullPath(source);
  std::string to = ConvertRelativeMountPointPathToFullPath(destination);
  FileSystemLock lock;
  if (Files::Exists(to)) Check(std::make_error_code(std::errc::file_exists), to);
  std::error_code code;
  fs::rename(from, to, code);
  Check(code, from);
}
void MountPoint::MoveDirectory(const std::string& source, const std::string& destination) {
  MoveFile(source, destination);
}

void MountPoint::Replace(const std::string& source, const std::string& destination, const std::string& backup) {
  std::string from = ConvertRelativeMountPointPathToFullPath(source);
  std::string to = ConvertRelativeMountPointPathToFullPath(destination);
  FileSystemLock lock;
  if (!Files::Exists(to)) Check(std::make_error_code(std::errc::no_such_file_or_directory), to);
  if (!backup.empty()) Copy(destination, backup, true);
  std::error_code code;
  fs::rename(from, to, code);
  Check(code, from);
}

void MountPoint::DeleteFile(const std::string& path) {
  std::string file = ConvertRelativeMountPointPathToFullPath(path);
  FileSystemLock lock;
  if (fs::is_directory(file)) Check(std::make_error_code(std::errc::is_a_directory), file);
  Files::Delete(file);
}

void MountPoint::CreateDirectory(const std::string& path) {
  std::string folder = ConvertRelativeMountPointPathToFullPath(path);
  FileSystemLock lock;
  std::error_code code;
  fs::create_directories(folder, code);
  Check(code, folder);
}

void MountPoint::DeleteDirectory(const std::string& path, bool recursive) {
  std::string folder = ConvertRelativeMountPointPathToFullPath(path);
  FileSystemLock lock;
  if (!fs::is_directory(folder)) Check(std::make_error_code(std::errc::not_a_directory), folder);
  std::error_code code;
  if (recursive) {
    fs::remove_all(folder, code);
  } else {
    fs::remove(folder, code);
  }
  Check(code, folder);
}

// ---- The folders of the modules

static const std::string& PersistentFolder() {
  EngineFacade::RuntimePlatform();  // throws on an unsupported platform
  return Engine::Device().DataFolder;
}

MountPointService::MountPointService() : _persistent(PersistentFolder()), _temporary(Engine::Device().CacheFolder) {}

// Writes a file at the first start, to find out immediately whether the storage is writable.
MountPointService::Storage::Storage(const std::string& root) : Root(root) {
  static const std::string probe = "brisomi_Q8gFbOuqm8W3dn1E9A6gjafAN3NrJHQi";
  if (!Root.Exists(probe)) Root.WriteAllText(probe, "");
}

MountPoint& MountPointService::Storage::Get(const std::string& identifier) {
  if (identifier.empty()) throw Engine::ArgumentError("Identifier cannot be null or empty", "identifier");
  std::lock_guard lock(Lock);
  auto& mountPoint = MountPoints[identifier];
  if (!mountPoint) {
    auto legacy = LegacyPaths.find(identifier);
    std::string folder = legacy == LegacyPaths.end() ? Engine::Hex(Engine::Digest("md5", identifier)) : legacy->second;
    mountPoint = Engine::MakeOwned<MountPoint>(Root.ConvertRelativeMountPointPathToFullPath(folder));
  }
  return *mountPoint;
}

void MountPointService::Storage::AddLegacyPath(const std::string& identifier, const std::string& relativePath) {
  if (identifier.empty()) throw Engine::ArgumentError("Identifier cannot be null or empty", "identifier");
  Root.ConvertRelativeMountPointPathToFullPath(relativePath);  // throws if the path leaves the folder
  std::lock_guard lock(Lock);
  LegacyPaths.emplace(identifier, relativePath);
}

MountPoint& MountPointService::GetMountPointForLocalPersistentStorage(const std::string& identifier) {
  return _persistent.Get(identifier);
}
MountPoint& MountPointService::GetMountPointForLocalTemporaryStorage(const std::string& identifier) {
  return _temporary.Get(identifier);
}
Engine::Owned<MountPoint> MountPointService::GetMountPointForExternalStorage(const std::string& path) const {
  if (!fs::is_directory(path)) Check(std::make_error_code(std::errc::no_such_file_or_directory), path);
  return Engine::MakeOwned<MountPoint>(path);
}
void MountPointService::AddLegacyPathForPersistentStorageIdentifier(const std::string& identifier,
                                                                    const std::string& relativePath) {
  _persistent.AddLegacyPath(identifier, relativePath);
}
void MountPointService::AddLegacyPathForTemporalStorageIdentifier(const std::string& identifier,
                                                                  const std::string& relativePath) {
  _temporary.AddLegacyPath(identifier, relativePath);
}

}  // namespace Kestrix
