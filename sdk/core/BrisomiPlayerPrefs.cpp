#include "sdk/core/BrisomiPlayerPrefs.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "sdk/core/EngineFacade.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/MountPoint.h"

namespace Kestrix {

// Earlier versions stored these texts in the unprotected preferences, which anyone can read. They are moved to the
// protected ones.
std::string ProtectedPlayerPrefs::GetString(const std::string& key, const std::string& otherwise) const {
  auto& plain = Engine::Preferences::Plain();
  auto& secret = Engine::Preferences::Protected();
  if (auto old = plain.GetText(key)) {
    if (!secret.Has(key)) secret.SetText(key, old);
    plain.Remove(key);
    Engine::Preferences::Save();
  }
  return secret.GetText(key).value_or(otherwise);
}

IBrisomiPlayerPrefs& BrisomiPlayerPrefsFactory::GetBrisomiPlayerPrefsForRuntimePlatform() {
  using Factory = KestrixServiceFactory;
  if (EngineFacade::RuntimePlatform() != Engine::Platform::Console) {
    return Factory::Make<EnginePlayerPrefs, IBrisomiPlayerPrefs>();
  }
  auto& mountPoints = Factory::GetService<MountPointService>();
  return Factory::Make<FileBasedPlayerPrefs, IBrisomiPlayerPrefs>(
      mountPoints.GetMountPointForLocalPersistentStorage("Core BrisomiPlayerPrefs"));
}

static const std::string _file = "BrisomiPrefs.v1.json";

FileBasedPlayerPrefs::FileBasedPlayerPrefs(MountPoint& mountPoint) : _mountPoint(mountPoint) {
  if (!_mountPoint.Exists(_file)) return;
  try {
    Load();
  } catch (const std::exception&) {
    std::string now = Engine::Time::Utc().ToLocal().Text("yyyyMMddHHmmss");
    _mountPoint.MoveFile(_file, _file + "." + now + ".corrupted");
  }
}

// ---- The file: three lists of {"key": …, "value": …}, one per type of value

void FileBasedPlayerPrefs::Load() {
  Engine::Any document = Engine::Json::Parse(_mountPoint.ReadAllText(_file));
  bool areKeysUnique = AddEntries<int32_t>(document["intPrefEntries"]);
  areKeysUnique &= AddEntries<float>(document["floatPrefEntries"]);
  areKeysUnique &= AddEntries<std::string>(document["stringPrefEntries"]);
  if (!areKeysUnique) throw Engine::FormatError("The file contains a preference twice.");
}

template <class T>
bool FileBasedPlayerPrefs::AddEntries(const Engine::Any& entries) {
  bool areKeysUnique = true;
  for (size_t i = 0; i < entries.Count(); ++i) {
    auto key = Engine::FromAny<std::string>(entries[i]["key"]);
    areKeysUnique &= _entries.emplace(key, Engine::FromAny<T>(entries[i]["value"])).second;
  }
  return areKeysUnique;
}

void FileBasedPlayerPrefs::Save() {
  std::lock_guard lock(_lock);
  if (!_isDirty) return;
  Engine::FrameClock::Guard("The SDK's preferences were not saved", [this] {
    std::string document = Engine::Json::Write(Engine::ValueMap{{"intPrefEntries", Entries<int32_t>()},
                                                                {"floatPrefEntries", Entries<float>()},
                                                                {"stringPrefEntries", Entries<std::string>()}});
    _mountPoint.WriteAllText(_file, document, "UTF-8");  // other versions expect the byte-order mark
    _isDirty = false;
  });
}

template <class T>
Engine::ValueList FileBasedPlayerPrefs::Entries() const {
  Engine::ValueList list;
  for (const auto& [key, value] : _entries) {
    if (const T* held = std::get_if<T>(&value)) list.push_back(Engine::ValueMap{{"key", key}, {"value", *held}});
  }
  return list;
}

// ---- The entries

template <class T>
T FileBasedPlayerPrefs::Get(const std::string& key, const T& otherwise) const {
  std::lock_guard lock(_lock);
  auto found = _entries.find(key);
  const T* value = found == _entries.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : otherwise;
}
int32_t FileBasedPlayerPrefs::GetInt(const std::string& key, int32_t otherwise) const { return Get(key, otherwise); }
float FileBasedPlayerPrefs::GetFloat(const std::string& key, float otherwise) const { return Get(key, otherwise); }
std::string FileBasedPlayerPrefs::GetString(const std::string& key, const std::string& otherwise) const {
  return Get(key, otherwise);
}

bool FileBasedPlayerPrefs::HasKey(const std::string& key) const {
  std::lock_guard lock(_lock);
  return _entries.contains(key);
}
bool FileBasedPlayerPrefs::IsDirty() const {
  std::lock_guard lock(_lock);
  return _isDirty;
}

void FileBasedPlayerPrefs::Set(const std::string& key, Value value) {
  std::lock_guard lock(_lock);
  if (key.empty()) return;
  _entries[key] = std::move(value);
  _isDirty = true;
}
void FileBasedPlayerPrefs::DeleteKey(const std::string& key) {
  std::lock_guard lock(_lock);
  _entries.erase(key);
  _isDirty = true;
}
void FileBasedPlayerPrefs::DeleteAll() {
  std::lock_guard lock(_lock);
  _entries.clear();
  _isDirty = true;
}

}  // namespace Kestrix
