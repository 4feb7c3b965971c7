#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "engine/core/Frame.h"
#include "engine/core/Math.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Unfinished.h"

namespace Engine {

namespace fs = std::filesystem;

// Deletes unfinished files and folders that a killed program left in the writable folder. Runs at the start, when
// nothing is being written there.
static void DropUnfinished(const ApplicationSettings& settings) {
  std::error_code unreachable;
  std::vector<fs::path> unfinished;
  for (fs::recursive_directory_iterator at(settings.Data, unreachable), end; at != end; at.increment(unreachable)) {
    if (at->path().extension() != UnfinishedExtension) continue;
    unfinished.push_back(at->path());
    at.disable_recursion_pending();
  }
  for (const fs::path& path : unfinished) fs::remove_all(path, unreachable);
}
static const ApplicationPart _part(ApplicationPart::Phase::Files, &DropUnfinished, [] {});

[[noreturn]] static void Fail(const std::string& path, std::error_code code) {
  throw FileError(path + ": " + code.message() + ".", path, code);
}
[[noreturn]] static void Fail(const std::string& path) { Fail(path, {errno, std::generic_category()}); }

static void MakeFolderOf(const std::string& path) {
  fs::path folder = fs::path(path).parent_path();
  std::error_code code;
  if (!folder.empty()) fs::create_directories(folder, code);
  if (code) Fail(path, code);
}

static void WriteAll(int file, const std::string& path, std::string_view text) {
  while (!text.empty()) {
    ssize_t count = write(file, text.data(), text.size());
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail(path);
    text.remove_prefix(size_t(count));
  }
}

namespace {
struct OpenFile {
  int File;
  ~OpenFile() { close(File); }
};
}  // namespace

template <class T>
static T ReadAll(const std::string& path) {
  OpenFile opened{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (opened.File < 0) Fail(path);
  struct stat facts{};
  T content;
  if (fstat(opened.File, &facts) == 0 && S_ISREG(facts.st_mode)) content.reserve(size_t(facts.st_size) + 1);
  size_t length = 0;
  while (true) {
    content.resize(length < content.capacity() ? content.capacity() : length + 4096);
    ssize_t count = read(opened.File, content.data() + length, content.size() - length);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail(path);
    length += size_t(count);
    if (count == 0) break;
  }
  content.resize(length);
  return content;
}

uint32_t Crc32OfFile(const std::string& path) {
  OpenFile opened{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (opened.File < 0) Fail(path);
  uint32_t crc = 0;
  Bytes part(1 << 17);
  while (ssize_t count = read(opened.File, part.data(), part.size())) {
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail(path);
    crc = Crc32(part.data(), size_t(count), crc);
  }
  return crc;
}

Bytes Files::ReadBytes(const std::string& path) { return ReadAll<Bytes>(path); }

std::string Files::ReadText(const std::string& path) {
  auto text = ReadAll<std::string>(path);
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
  return text;
}

std::vector<std::string> Files::ReadLines(const std::string& path) { return SplitLines(ReadText(path)); }

// A path without a final name, such as "cache/" or "cache/..", doesn't count as a folder to replace.
static bool IsFolderOfThatName(const std::string& path) {
  const fs::path name = fs::path(path).filename();
  std::error_code unreachable;
  return !name.empty() && name != "." && name != ".." &&
         fs::symlink_status(path, unreachable).type() == fs::file_type::directory;
}

void Files::Write(const std::string& path, std::string_view content, bool isSecret) {
  if (IsFolderOfThatName(path)) Delete(path);  // otherwise the file could never be written
  FileWriter writer(path, isSecret);
  writer.Add(content);
  writer.Finish();
}
void Files::Write(const std::string& path, const Bytes& content, bool isSecret) {
  Write(path, std::string_view(reinterpret_cast<const char*>(content.data()), content.size()), isSecret);
}

void Files::Append(const std::string& path, std::string_view text) {
  MakeFolderOf(path);
  OpenFile opened{open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666)};
  if (opened.File < 0) Fail(path);
  WriteAll(opened.File, path, text);
}

bool Files::Exists(const std::string& path) {
  std::error_code code;
  return fs::exists(path, code);
}

// Renames a folder before deleting it file by file: if it is created again meanwhile, the new files are kept.
void Files::Delete(const std::string& path) {
  std::error_code code;
  std::string doomed = path;
  if (IsFolderOfThatName(path)) {
    doomed = UnfinishedName(path);
    fs::rename(path, doomed, code);
    if (code == std::errc::no_such_file_or_directory) return;  // another caller was faster
    if (code) doomed = path;
  }
  fs::remove_all(doomed, code);
  if (code) Fail(path, code);
}

std::string Files::Inside(const std::string& folder, std::string_view name) {
  fs::path inner = fs::path(name).lexically_normal();
  bool isInside = !inner.empty() && inner != "." && !inner.is_absolute() && *inner.begin() != ".." &&
                  name.find('\0') == std::string_view::npos;
  if (!isInside)
    throw ArgumentError("'" + std::string(name) + "' isn't a valid file name inside the folder.", std::string(name));
  return (fs::path(folder) / inner).string();
}

// ---- FileWriter

FileWriter::FileWriter(std::string path, bool isSecret) : _path(std::move(path)), _partPath(UnfinishedName(_path)) {
  MakeFolderOf(_path);
  _file = open(_partPath.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, isSecret ? 0600 : 0666);
  if (_file < 0) Engine::Fail(_path);
}

FileWriter::~FileWriter() {
  if (_file < 0) return;
  close(_file);
  unlink(_partPath.c_str());
}

void FileWriter::Add(std::string_view part) { WriteAll(_file, _path, part); }

void FileWriter::Finish() {
  // Written to disk before the rename: otherwise a power failure could leave an empty file in place of the old one.
  if (fsync(_file) != 0 || rename(_partPath.c_str(), _path.c_str()) != 0) Engine::Fail(_path);
  close(_file);
  _file = -1;
}

}  // namespace Engine
