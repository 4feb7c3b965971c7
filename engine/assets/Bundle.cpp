#include "engine/assets/Bundle.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstring>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/scene/Scene.h"

namespace Engine {

DESCRIBE(BundleManifest, DataAsset, Bundles);

static constexpr size_t _block = 512;

// The header of an entry in a tar file.
struct TarHeader {
  char Name[100], Mode[8], Owner[8], Group[8], Size[12], Time[12], Check[8], Kind, Link[100], Magic[6], Version[2],
      OwnerName[32], GroupName[32], Major[8], Minor[8], Prefix[155], Rest[12];
};
static_assert(sizeof(TarHeader) == _block);

static std::string_view Field(const char* text, size_t size) { return {text, strnlen(text, size)}; }

static uint32_t CheckSum(TarHeader header) {
  std::memset(header.Check, ' ', sizeof header.Check);
  uint32_t sum = 0;
  for (size_t i = 0; i < _block; ++i) sum += reinterpret_cast<const unsigned char*>(&header)[i];
  return sum;
}

static size_t Octal(std::string_view text) {
  size_t number = 0;
  size_t start = text.find_first_not_of(' ');
  if (start == std::string_view::npos) return 0;
  auto [end, error] = std::from_chars(text.data() + start, text.data() + text.size(), number, 8);
  if (error != std::errc()) throw FormatError("A size isn't a number.");
  return number;
}

// Indexes the assets of a bundle file; their bytes are read on demand.
struct BundleFile : AssetStore {
  explicit BundleFile(const std::string& path) : Path(path), _file(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
    off_t end = _file < 0 ? -1 : lseek(_file, 0, SEEK_END);
    if (end < 0) Fail();
    _size = size_t(end);
    try {
      ReadEntries();
    } catch (...) {
      close(_file);
      throw;
    }
  }
  BundleFile(const BundleFile&) = delete;
  ~BundleFile() override { close(_file); }

  Bytes Read(const File& file) const override {
    Bytes bytes(file.Size);
    ReadAt(file.Start, bytes.data(), bytes.size());
    return bytes;
  }
  const std::string Path;

 private:
  void ReadEntries() {
    std::string longName;
    for (size_t at = 0; at + _block <= _size;) {
      TarHeader header;
      ReadAt(at, &header, _block);
      if (header.Name[0] == 0) return;
      if (Octal(Field(header.Check, sizeof header.Check)) != CheckSum(header))
        throw FormatError("An entry is damaged.");
      size_t size = Octal(Field(header.Size, sizeof header.Size));
      at += _block;
      if (size > _size - at) throw FormatError("It ends unexpectedly.");
      std::string name(Field(header.Name, sizeof header.Name));
      if (header.Prefix[0] && std::string_view(header.Magic, 5) == "ustar") {
        name = std::string(Field(header.Prefix, sizeof header.Prefix)) + "/" + name;
      }
      if (!longName.empty()) name = std::exchange(longName, "");
      if (name.starts_with("./")) name.erase(0, 2);
      if (header.Kind == 'L') {  // the next entry's name, too long for its header
        longName.resize(size);
        ReadAt(at, longName.data(), size);
        longName.resize(strnlen(longName.data(), size));
      } else if (header.Kind == '0' || header.Kind == 0) {
        Add({name, at, size, nullptr, false});
      }
      at += (size + _block - 1) / _block * _block;
    }
    // An archive ends with an empty block. A file that is no archive may pass all other checks.
    throw FormatError("It has no end.");
  }
  void ReadAt(size_t at, void* target, size_t size) const {
    for (auto* to = static_cast<char*>(target); size > 0;) {
      ssize_t count = pread(_file, to, size, off_t(at));
      if (count < 0 && errno == EINTR) continue;
      if (count < 0) Fail();
      if (count == 0) throw FormatError("It ends unexpectedly.");
      to += count, at += size_t(count), size -= size_t(count);
    }
  }
  [[noreturn]] void Fail() const {
    std::error_code code(errno, std::generic_category());
    throw FileError(Path + ": " + code.message() + ".", Path, code);
  }

  int _file;
  size_t _size = 0;
};

namespace {
std::vector<Owned<Bundle>> _bundles;
const ApplicationPart _part(ApplicationPart::Phase::Bundles, nullptr, [] { _bundles.clear(); });
}  // namespace

static std::shared_ptr<BundleFile> ReadBundle(const std::string& file, uint32_t crc) {
  try {
    if (crc != 0 && Crc32OfFile(file) != crc) throw FormatError("The checksum is wrong.");
    return std::make_shared<BundleFile>(file);
  } catch (const Error& error) {
    Log::Error("The bundle " + file + " can't be opened: " + error.what());
    return nullptr;
  }
}

Bundle::Bundle(std::shared_ptr<BundleFile> file) : _file(std::move(file)) { AssetSearch::Open(*_file); }

Bundle::~Bundle() {
  if (_file) AssetSearch::Close(*_file);
}

Ref<Bundle> Bundle::Adopt(std::shared_ptr<BundleFile> file) {
  if (!file) return {};
  _bundles.push_back(Owned<Bundle>(new Bundle(std::move(file))));
  return *_bundles.back();
}

Ref<Bundle> Bundle::Open(const std::string& file, uint32_t crc) { return Adopt(ReadBundle(file, crc)); }

Operation<Ref<Bundle>> Bundle::OpenAsync(const std::string& file, uint32_t crc) {
  Operation<Ref<Bundle>> operation;
  RunOnWorker([operation, file, crc]() mutable {
    auto read = ReadBundle(file, crc);
    RunOnMainThread([operation, read]() mutable { operation.Finish(Adopt(read)); });
  });
  return operation;
}

Object* Bundle::Find(std::string_view name, const WantedAsset& wanted) {
  return _file ? _file->Find(name, wanted) : nullptr;
}

void Bundle::Unload(bool withAssets) {
  if (!_file) return;
  AssetSearch::Close(*_file);
  for (auto& asset : _file->TakeLoaded()) {
    if (withAssets) {
      World::ReleaseLater(std::move(asset));  // the caller may be a clip event of an animator that uses the asset
    } else {
      AdoptAsset(std::move(asset));
    }
  }
  _file = nullptr;
  auto self = std::ranges::find(_bundles, this, &Owned<Bundle>::get);
  World::ReleaseLater(std::move(*self));
  _bundles.erase(self);
}

Bytes Bundle::Packed(const std::vector<std::string>& assets, const std::string& folder) {
  Bytes packed;
  for (const std::string& asset : assets) {
    Bytes data = Files::ReadBytes(asset);
    const bool isInFolder = !folder.empty() && asset.starts_with(folder + "/");
    const std::string name = isInFolder ? asset.substr(folder.size() + 1) : asset;
    if (name.size() >= sizeof TarHeader::Name) throw ArgumentError("The path is too long for a bundle.", name);
    TarHeader header{};
    std::memcpy(header.Name, name.data(), name.size());
    std::snprintf(header.Mode, sizeof header.Mode, "%07o", 0644);
    std::snprintf(header.Size, sizeof header.Size, "%011zo", data.size());
    std::snprintf(header.Time, sizeof header.Time, "%011o", 0);  // the same files give the same bundle
    header.Kind = '0';
    std::memcpy(header.Magic, "ustar", 6);
    std::memcpy(header.Version, "00", 2);
    std::snprintf(header.Check, sizeof header.Check, "%06o", CheckSum(header));
    auto* bytes = reinterpret_cast<const uint8_t*>(&header);
    packed.insert(packed.end(), bytes, bytes + _block);
    packed.insert(packed.end(), data.begin(), data.end());
    packed.resize((packed.size() + _block - 1) / _block * _block);
  }
  packed.resize(packed.size() + 2 * _block);
  return packed;
}

void Bundle::Pack(const std::string& file, const std::vector<std::string>& assets) {
  Files::Write(file, Packed(assets));
}

std::vector<std::string> BundleManifest::AllBundles() const {
  std::vector<std::string> names;
  for (const auto& [name, needed] : Bundles) names.push_back(name);
  return names;
}

std::vector<std::string> BundleManifest::AllDependencies(const std::string& bundle) const {
  std::vector<std::string> all;
  std::vector<std::string> open{bundle};
  while (!open.empty()) {
    auto found = Bundles.find(open.back());
    open.pop_back();
    if (found == Bundles.end()) continue;
    for (const std::string& needed : found->second) {
      if (needed == bundle || std::ranges::count(all, needed)) continue;
      all.push_back(needed);
      open.push_back(needed);
    }
  }
  return all;
}

}  // namespace Engine
