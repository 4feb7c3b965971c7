#include "engine/assets/Store.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/assets/Reader.h"
#include "engine/assets/Resources.h"
#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

namespace Engine {

void ReleaseUnusedAdopted();

static std::string_view WithoutEnding(std::string_view path) {
  size_t dot = path.rfind('.');
  return dot == std::string_view::npos || path.find('/', dot) != std::string_view::npos ? path : path.substr(0, dot);
}
static std::string_view BareName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// ---- One folder or bundle

AssetStore::~AssetStore() = default;

void AssetStore::Add(File file) {
  std::string path = ToLower(file.Path);
  uint32_t place = uint32_t(_files.size());
  _files.push_back(std::move(file));
  std::string_view names[] = {path, WithoutEnding(path), BareName(path), WithoutEnding(BareName(path))};
  for (std::string_view name : names) {
    auto& places = _byName[std::string(name)];
    if (places.empty() || places.back() != place) places.push_back(place);
  }
}

Object* AssetStore::Make(File& file) {
  if (file.Made && file.Made->GetLife()->IsAlive()) return file.Made.get();
  if (file.IsBeingMade) return nullptr;
  file.IsBeingMade = true;
  World::ReleaseLater(std::move(file.Made));
  for (auto& old : std::exchange(file.Inner, {})) World::ReleaseLater(std::move(old));
  try {
    Bytes data = Read(file);
    std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    if (AssetReader::IsAuthored(text)) {
      AssetReader::Read(text, file.Path, this, file.Made, &file.Inner);
    } else {
      file.Made = AssetMaker::Make(data, file.Path);
    }
  } catch (const std::exception& error) { Log::Error(file.Path + " can't be read: " + error.what()); }
  file.IsBeingMade = false;
  return file.Made.get();
}

Object* AssetStore::Find(std::string_view name, const WantedAsset& wanted) {
  std::string_view part;
  if (size_t hash = name.find('#'); hash != std::string_view::npos) {
    part = name.substr(hash + 1);
    name = name.substr(0, hash);
  }
  auto found = _byName.find(ToLower(name));
  if (found == _byName.end()) found = _byName.find(ToLower(WithoutEnding(name)));  // stored in another format
  if (found == _byName.end()) return nullptr;
  for (uint32_t place : found->second) {
    Object* made = Make(_files[place]);
    if (!made) continue;
    if (part.empty()) {
      if (Object* fit = wanted.Pick(*made)) return fit;
    }
    auto* asset = dynamic_cast<DataAsset*>(made);
    Object* inner = asset ? asset->Part(part, wanted.Kind) : nullptr;
    if (inner && wanted.Pick(*inner)) return wanted.Pick(*inner);
  }
  return nullptr;
}

std::vector<Object*> AssetStore::FindBelow(std::string_view folder, const WantedAsset& wanted) {
  std::string prefix = ToLower(folder);
  if (!prefix.empty() && !prefix.ends_with('/')) prefix += '/';
  std::map<std::string, Object*> byName;
  for (File& file : _files) {
    if (std::string path = ToLower(file.Path); path.starts_with(prefix)) {
      if (Object* made = Make(file)) {
        if (Object* fit = wanted.Pick(*made)) byName.emplace(std::string(BareName(path)) + path, fit);
      }
    }
  }
  std::vector<Object*> all;
  for (const auto& [name, asset] : byName) all.push_back(asset);
  return all;
}

std::vector<Object*> AssetStore::FindEach(std::string_view name, const WantedAsset& wanted) {
  std::vector<Object*> all;
  auto found = _byName.find(ToLower(name));
  if (found == _byName.end()) return all;
  for (uint32_t place : found->second) {
    Object* made = Make(_files[place]);
    if (Object* fit = made ? wanted.Pick(*made) : nullptr) all.push_back(fit);
  }
  return all;
}

bool AssetStore::ReleaseUnused(File& file) {
  // Templates are kept: others may hold only one of their components.
  auto* asset = dynamic_cast<DataAsset*>(file.Made.get());
  if (!asset || !file.Inner.empty() || file.IsBeingMade || asset->GetLife().use_count() > 1) return false;
  file.Made = nullptr;
  return true;
}

void AssetStore::ReleaseUnused() {
  for (File& file : _files) ReleaseUnused(file);
}

bool AssetStore::ReleaseUnused(const DataAsset& asset) {
  auto places = _byName.find(ToLower(asset.Path));
  if (places == _byName.end()) return false;
  for (uint32_t place : places->second) {
    if (_files[place].Made.get() == &asset) return ReleaseUnused(_files[place]);
  }
  return false;
}

std::vector<Owned<Object>> AssetStore::TakeLoaded() {
  std::vector<Owned<Object>> loaded;
  for (File& file : _files) {
    if (file.Made) loaded.push_back(std::move(file.Made));
    std::ranges::move(std::exchange(file.Inner, {}), std::back_inserter(loaded));
  }
  return loaded;
}

// ---- All of them

namespace {
struct Listing {
  std::vector<std::string> Paths;  // below the folder
};

struct FolderStore : AssetStore {
  explicit FolderStore(std::string folder) : _folder(std::move(folder)) {
    static std::map<std::string, Listing> known;  // each folder is listed once per process
    auto [entry, isNew] = known.try_emplace(_folder);
    if (isNew && std::filesystem::is_directory(_folder)) {
      for (const auto& file : std::filesystem::recursive_directory_iterator(_folder)) {
        if (file.is_regular_file()) {
          entry->second.Paths.push_back(file.path().lexically_relative(_folder).generic_string());
        }
      }
      std::ranges::sort(entry->second.Paths);
    }
    for (const std::string& path : entry->second.Paths) Add({"Assets/" + path, 0, 0, nullptr, false});
  }
  Bytes Read(const File& file) const override {
    return Files::ReadBytes(_folder + file.Path.substr(std::string_view("Assets").size()));
  }
  std::string _folder;
};

std::unique_ptr<FolderStore> _shipped;
std::vector<AssetStore*> _open;
const ApplicationPart _part(
    ApplicationPart::Phase::Assets,
    [](const ApplicationSettings& settings) { _shipped = std::make_unique<FolderStore>(settings.Assets); },
    [] {
      _open.clear();
      _shipped = nullptr;
    });

struct MakerEntry {
  std::vector<std::string> Endings;
  Owned<DataAsset> (*Make)(const Bytes& data, const std::string& path);
};
std::vector<MakerEntry>& Makers() {
  static std::vector<MakerEntry> makers;
  return makers;
}
}  // namespace

void AssetSearch::Open(AssetStore& store) { _open.push_back(&store); }
void AssetSearch::Close(AssetStore& store) { std::erase(_open, &store); }

Object* AssetSearch::Find(std::string_view name, const WantedAsset& wanted, AssetStore* own) {
  if (own) {
    if (Object* found = own->Find(name, wanted)) return found;
  }
  for (size_t i = _open.size(); i-- > 0;) {
    if (Object* found = _open[i] == own ? nullptr : _open[i]->Find(name, wanted)) return found;
  }
  return _shipped && _shipped.get() != own ? _shipped->Find(name, wanted) : nullptr;
}

AssetStore& AssetSearch::Shipped() {
  if (!_shipped) throw InvalidOperationError("Assets need a running application.");
  return *_shipped;
}

AssetMaker::AssetMaker(std::vector<std::string> endings,
                       Owned<DataAsset> (*make)(const Bytes& data, const std::string& path)) {
  Makers().push_back({std::move(endings), make});
}

Owned<DataAsset> AssetMaker::Make(const Bytes& data, const std::string& path) {
  Owned<DataAsset> asset;
  std::string small = ToLower(path);
  for (const MakerEntry& maker : Makers()) {
    bool fits = std::ranges::any_of(maker.Endings, [&](const std::string& ending) { return small.ends_with(ending); });
    if (fits && !asset) asset = maker.Make(data, path);
  }
  if (!asset) {
    auto text = MakeOwned<TextAsset>();
    text->Data = data;
    asset = std::move(text);
  }
  asset->Path = path;
  asset->Name = WithoutEnding(BareName(path));
  return asset;
}

// ---- Built-in assets

static const std::string _builtIn = "Assets/BuiltIn/";

Object* Resources::Find(std::string_view path, const WantedAsset& wanted) {
  return AssetSearch::Shipped().Find(_builtIn + std::string(path), wanted);
}

Object* Resources::FindNeeded(std::string_view path, const WantedAsset& wanted) {
  Object* found = Find(path, wanted);
  if (!found) Log::Error("There is no " + TypeName(wanted.Kind) + " " + _builtIn + std::string(path) + ".");
  return found;
}

std::vector<Object*> Resources::FindBelow(std::string_view folder, const WantedAsset& wanted) {
  return AssetSearch::Shipped().FindBelow(_builtIn + std::string(folder), wanted);
}

Object* Resources::ReadUnnamed(std::string_view json) {
  Owned<Object> made;
  AssetReader::Read(json, "unnamed", nullptr, made);
  return made ? &AdoptAsset(std::move(made)) : nullptr;
}

void Resources::Release(const Ref<Object>& asset) {
  RunOnMainThread(
      [life = std::weak_ptr(asset.GetLife())] {
        DataAsset* unused = nullptr;
        if (auto known = life.lock(); known && known->IsAlive()) unused = dynamic_cast<DataAsset*>(known->Self);
        if (!unused || AssetSearch::Shipped().ReleaseUnused(*unused)) return;
        for (AssetStore* store : _open) {
          if (store->ReleaseUnused(*unused)) return;
        }
      },
      true);
}

Operation<bool> Resources::ReleaseUnused() {
  Operation<bool> operation;
  RunOnMainThread(
      [operation]() mutable {
        ReleaseUnusedAdopted();
        AssetSearch::Shipped().ReleaseUnused();
        for (AssetStore* store : _open) store->ReleaseUnused();
        operation.Finish(true);
      },
      true);
  return operation;
}

}  // namespace Engine
