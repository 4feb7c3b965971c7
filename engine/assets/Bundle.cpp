#include "engine/assets/Bundle.h"

#include <algorithm>
#include <charconv>
#include <cstring>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"

namespace Engine {

DESCRIBE(BundleManifest, DataAsset, Bundles);

static constexpr size_t _block = 512;

// The parts of a tar header that matter.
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
  if (error != std::errc()) throw FormatError("A size is no number.");
  return number;
}

struct BundleFile : AssetStore {
  BundleFile(const std::string& path, Bytes bytes) : Path(path), _bytes(std::move(bytes)) {
    std::string longName;
    for (size_t at = 0; at + _block <= _bytes.size();) {
      TarHeader header;
      std::memcpy(&header, _bytes.data() + at, _block);
      if (header.Name[0] == 0) return;
      if (Octal(Field(header.Check, sizeof header.Check)) != CheckSum(header))
        throw FormatError("An entry is damaged.");
      size_t size = Octal(Field(header.Size, sizeof header.Size));
      at += _block;
      if (size > _bytes.size() - at) throw FormatError("It ends too early.");
      std::string name(Field(header.Name, sizeof header.Name));
      if (header.Prefix[0] && std::string_view(header.Magic, 5) == "ustar") {
        name = std::string(Field(header.Prefix, sizeof header.Prefix)) + "/" + name;
      }
      if (!longName.empty()) name = std::exchange(longName, "");
      if (name.starts_with("./")) name.erase(0, 2);
      if (header.Kind == 'L') {  // the next entry's name, too long for its header
        longName = Field(reinterpret_cast<const char*>(_bytes.data() + at), size);
      } else if (header.Kind == '0' || header.Kind == 0) {
        Add({name, at, size, nullptr, false});
      }
      at += (size + _block - 1) / _block * _block;
    }
  }
  Bytes Read(const File& file) const override {
    auto start = _bytes.begin() + std::ptrdiff_t(file.Start);
    return {start, start + std::ptrdiff_t(file.Size)};
  }
  std::string Path;

 private:
  Bytes _bytes;
};

namespace {
std::vector<Owned<Bundle>> _bundles;
const ApplicationPart _part(55, nullptr, [] { _bundles.clear(); });
}  // namespace

static std::shared_ptr<BundleFile> ReadBundle(const std::string& file, uint32_t crc) {
  try {
    Bytes bytes = Files::ReadBytes(file);
    if (crc != 0 && Crc32(bytes) != crc) throw FormatError("Its checksum is wrong.");
    return std::make_shared<BundleFile>(file, std::move(bytes));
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
    OnMainThread([operation, read]() mutable { operation.Finish(Adopt(read)); });
  });
  return operation;
}

Object* Bundle::Find(std::string_view name, const WantedAsset& wanted) {
  return _file ? _file->Find(name, wanted) : nullptr;
}

void Bundle::Unload(bool withAssets) {
  if (!_file) return;
  AssetSearch::Close(*_file);
  auto loaded = _file->TakeLoaded();
  if (!withAssets) {
    for (auto& asset : loaded) AdoptAsset(std::move(asset));
  }
  loaded.clear();
  _file = nullptr;
  std::erase_if(_bundles, [this](const Owned<Bundle>& bundle) { return bundle.get() == this; });
}

void Bundle::Pack(const std::string& file, const std::vector<std::string>& assets) {
  Bytes packed;
  for (const std::string& asset : assets) {
    Bytes data = Files::ReadBytes(asset);
    if (asset.size() >= sizeof TarHeader::Name) throw ArgumentError("The path is too long for a bundle.", asset);
    TarHeader header{};
    std::memcpy(header.Name, asset.data(), asset.size());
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
  Files::Write(file, packed);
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
