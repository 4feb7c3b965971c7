#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/files/Unfinished.h"

namespace Engine {

namespace {
template <int (*Free)(archive*)>
struct Archive {
  archive* Handle;
  explicit Archive(archive* handle) : Handle(handle) {}
  Archive(const Archive&) = delete;
  ~Archive() { Free(Handle); }
  operator archive*() const { return Handle; }
  std::string Problem() const {
    const char* text = archive_error_string(Handle);
    return text ? text : "damaged";
  }
};
using Reader = Archive<archive_read_free>;
using Writer = Archive<archive_write_free>;
}  // namespace

// ---- gzip

Bytes Gzip(const Bytes& plain) {
  Bytes packed(plain.size() + plain.size() / 100 + 1024);
  size_t length = 0;
  Writer writer(archive_write_new());
  archive_write_add_filter_gzip(writer);
  // No time stamp, so that equal texts give equal bytes.
  archive_write_set_filter_option(writer, "gzip", "timestamp", nullptr);
  archive_write_set_format_raw(writer);
  archive_write_set_bytes_in_last_block(writer, 1);
  archive_entry* entry = archive_entry_new();
  archive_entry_set_filetype(entry, AE_IFREG);
  bool isDone = archive_write_open_memory(writer, packed.data(), packed.size(), &length) == ARCHIVE_OK &&
                archive_write_header(writer, entry) == ARCHIVE_OK &&
                archive_write_data(writer, plain.data(), plain.size()) == la_ssize_t(plain.size()) &&
                archive_write_close(writer) == ARCHIVE_OK;
  archive_entry_free(entry);
  if (!isDone) throw Error("The data can't be compressed: " + writer.Problem() + ".");
  packed.resize(length);
  return packed;
}

static uint32_t LittleEndian(const uint8_t* bytes) {
  return uint32_t(bytes[0]) | uint32_t(bytes[1]) << 8 | uint32_t(bytes[2]) << 16 | uint32_t(bytes[3]) << 24;
}

static bool IsGzip(const Bytes& data) { return data.size() >= 18 && data[0] == 0x1F && data[1] == 0x8B; }

Bytes Gunzip(const Bytes& packed, size_t maxSize) {
  if (!IsGzip(packed)) throw FormatError("This isn't gzip data.");
  const size_t claimed = LittleEndian(packed.data() + packed.size() - 4);
  if (claimed > maxSize) throw FormatError("The unpacked data would be too large.");
  Reader reader(archive_read_new());
  archive_read_support_filter_gzip(reader);
  archive_read_support_format_raw(reader);
  archive_read_support_format_empty(reader);
  archive_entry* entry = nullptr;
  int state = archive_read_open_memory(reader, packed.data(), packed.size());
  if (state == ARCHIVE_OK) state = archive_read_next_header(reader, &entry);
  Bytes plain;
  plain.reserve(claimed);
  while (state == ARCHIVE_OK) {
    const void* block = nullptr;
    size_t size = 0;
    la_int64_t offset = 0;
    state = archive_read_data_block(reader, &block, &size, &offset);
    if (size > maxSize - plain.size()) throw FormatError("The unpacked data would be too large.");
    const auto* bytes = static_cast<const uint8_t*>(block);
    plain.insert(plain.end(), bytes, bytes + size);
  }
  if (state != ARCHIVE_EOF) throw FormatError("The compressed data is damaged: " + reader.Problem() + ".");
  // The library doesn't check the checksum at the end.
  const uint8_t* end = packed.data() + packed.size();
  if (LittleEndian(end - 8) != Crc32(plain) || LittleEndian(end - 4) != uint32_t(plain.size())) {
    throw FormatError("The compressed data is damaged: the checksum is wrong.");
  }
  return plain;
}

// ---- Archives

static void UnpackEntry(Reader& reader, archive_entry* entry, const std::string& folder, size_t& bytesLeft) {
  const char* name = archive_entry_pathname_utf8(entry);
  if (!name) name = archive_entry_pathname(entry);
  if (!name) throw FormatError("an entry has no name");
  bool isFolder = archive_entry_filetype(entry) == AE_IFDIR;
  if (isFolder && std::filesystem::path(name).lexically_normal() == ".") return;  // the folder itself
  std::string path = Files::Inside(folder, name);
  if (isFolder) {
    std::filesystem::create_directories(path);
    return;
  }
  if (archive_entry_filetype(entry) != AE_IFREG || archive_entry_hardlink(entry)) {
    throw FormatError(std::string(name) + " isn't a regular file");
  }
  Files::Delete(path);  // the later of two entries with the same name wins
  Files::Append(path, "");
  while (true) {
    const void* block = nullptr;
    size_t size = 0;
    la_int64_t offset = 0;
    int state = archive_read_data_block(reader, &block, &size, &offset);
    if (state == ARCHIVE_EOF) break;
    if (state != ARCHIVE_OK) throw FormatError(std::string(name) + ": " + reader.Problem());
    if (size > bytesLeft) throw FormatError("the unpacked files would be too large");
    bytesLeft -= size;
    Files::Append(path, {static_cast<const char*>(block), size});
  }
}

static void UnpackAll(const Bytes& data, const std::string& folder) {
  Reader reader(archive_read_new());
  archive_read_support_format_tar(reader);
  archive_read_support_format_zip(reader);
  archive_read_support_format_empty(reader);
  archive_entry* entry = nullptr;
  size_t bytesLeft = MaxUnpackedBytes;
  int state = archive_read_open_memory(reader, data.data(), data.size());
  while (state == ARCHIVE_OK) {
    state = archive_read_next_header(reader, &entry);
    if (state == ARCHIVE_OK || state == ARCHIVE_WARN) {
      UnpackEntry(reader, entry, folder, bytesLeft);
      state = ARCHIVE_OK;
    }
  }
  if (state != ARCHIVE_EOF) throw FormatError(reader.Problem());
}

// Replaces the folder by the unpacked one after that has been written to disk. Where the file system can exchange two
// folders, one of them exists at any moment.
static void Swap(const std::string& fresh, const std::string& folder) {
  int opened = open(fresh.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  bool isStored = opened >= 0 && syncfs(opened) == 0;
  std::error_code code(errno, std::generic_category());
  if (opened >= 0) close(opened);
  if (!isStored) throw FileError(folder + ": " + code.message() + ".", folder, code);
  if (renameat2(AT_FDCWD, fresh.c_str(), AT_FDCWD, folder.c_str(), RENAME_EXCHANGE) == 0) {
    Files::Delete(fresh);
    return;
  }
  std::string old = fresh + ".old";  // there was no folder yet, or the file system can't exchange folders
  bool hasOld = std::filesystem::exists(folder);
  if (hasOld) std::filesystem::rename(folder, old);
  std::filesystem::rename(fresh, folder);
  if (hasOld) Files::Delete(old);
}

static void Unpack(Bytes data, const std::string& folder, const std::string& name) {
  std::string target = std::filesystem::path(folder + "/").lexically_normal().parent_path().string();
  std::string fresh = UnfinishedName(target);
  try {
    if (IsGzip(data)) data = Gunzip(data);
    std::filesystem::create_directories(fresh);
    UnpackAll(data, fresh);
    Swap(fresh, target);
  } catch (const std::exception& error) {
    std::error_code ignored;
    std::filesystem::remove_all(fresh, ignored);
    if (dynamic_cast<const FileError*>(&error)) throw;
    throw FileError(name + " can't be unpacked: " + error.what(), name, std::current_exception());
  }
}

void Unpack(const std::string& archive, const std::string& folder) {
  Unpack(Files::ReadBytes(archive), folder, archive);
}
void Unpack(Bytes archive, const std::string& folder) {
  Unpack(std::move(archive), folder, "The archive for " + folder);
}

void PackFiles(const std::string& archive, const std::vector<std::pair<std::string, Bytes>>& files) {
  Writer writer(archive_write_new());
  if (archive.ends_with(".zip")) {
    archive_write_set_format_zip(writer);
  } else {
    archive_write_set_format_pax_restricted(writer);
    archive_write_add_filter_gzip(writer);
  }
  bool isDone = archive_write_open_filename(writer, archive.c_str()) == ARCHIVE_OK;
  for (const auto& [name, content] : files) {
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname_utf8(entry, name.c_str());
    archive_entry_set_filetype(entry, AE_IFREG);
    archive_entry_set_perm(entry, 0644);
    archive_entry_set_mtime(entry, time(nullptr), 0);
    archive_entry_set_size(entry, int64_t(content.size()));
    isDone = isDone && archive_write_header(writer, entry) == ARCHIVE_OK &&
             archive_write_data(writer, content.data(), content.size()) == la_ssize_t(content.size());
    archive_entry_free(entry);
  }
  if (!isDone || archive_write_close(writer) != ARCHIVE_OK) {
    throw FileError(archive + " can't be written: " + writer.Problem() + ".", archive);
  }
}

}  // namespace Engine
