#include "engine/files/Preferences.h"

#include <filesystem>

#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"

namespace Engine {

static const ApplicationPart _part(
    ApplicationPart::Phase::Files, [](const ApplicationSettings& settings) { Preferences::Open(settings.Data); },
    [] {
      Preferences::Save();
      Preferences::Open("");
    });

Preferences& Preferences::Plain() {
  static Preferences plain(false);
  return plain;
}
Preferences& Preferences::Protected() {
  static Preferences secret(true);
  return secret;
}

// ---- Entries

template <class T>
std::optional<T> Preferences::Get(const std::string& key) const {
  std::lock_guard lock(_lock);
  auto found = _entries.find(key);
  const T* value = found == _entries.end() ? nullptr : found->second.As<T>();
  return value ? std::optional(*value) : std::nullopt;
}
void Preferences::Set(const std::string& key, Any value) {
  std::lock_guard lock(_lock);
  _entries[key] = std::move(value);
  _isChanged = true;
}

bool Preferences::Has(const std::string& key) const {
  std::lock_guard lock(_lock);
  return _entries.contains(key);
}
int32_t Preferences::GetInt(const std::string& key, int32_t otherwise) const {
  return Get<int32_t>(key).value_or(otherwise);
}
float Preferences::GetFloat(const std::string& key, float otherwise) const {
  return Get<float>(key).value_or(otherwise);
}
std::optional<std::string> Preferences::GetText(const std::string& key, std::optional<std::string> otherwise) const {
  auto text = Get<std::string>(key);
  return text ? text : otherwise;
}
void Preferences::SetInt(const std::string& key, int32_t value) { Set(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(key, value); }
void Preferences::SetText(const std::string& key, std::optional<std::string> value) {
  if (value) Set(key, *value);
}
void Preferences::Remove(const std::string& key) {
  std::lock_guard lock(_lock);
  if (_entries.erase(key)) _isChanged = true;
}
void Preferences::RemoveAll() {
  std::lock_guard lock(_lock);
  if (!_entries.empty()) _isChanged = true;
  _entries.clear();
}

// ---- Files: { "Integers": {…}, "Numbers": {…}, "Texts": {…} }, since JSON doesn't distinguish 2 from 2.0

static std::string CopyPath(const std::string& path) { return path + ".copy"; }
static std::string KeyPath(const std::string& path) { return path + ".key"; }

// Renames an unreadable file, so that it can be examined and new preferences can be saved.
static void SetAside(const std::string& path) {
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return;
  // Deletes the previous one first, since rename can't replace a folder by a file.
  std::filesystem::remove_all(path + ".damaged", ignored);
  std::filesystem::rename(path, path + ".damaged", ignored);
}

void Preferences::ReadFile(const std::string& path) {
  Any tree = Json::Parse(_isProtected ? Decrypt(Files::ReadBytes(KeyPath(path)), Files::ReadBytes(path))
                                      : Files::ReadText(path));
  std::map<std::string, Any> read;
  for (const auto& [key, value] : FromAny<std::map<std::string, int32_t>>(tree["Integers"])) read[key] = value;
  for (const auto& [key, value] : FromAny<std::map<std::string, float>>(tree["Numbers"])) read[key] = value;
  for (const auto& [key, value] : FromAny<std::map<std::string, std::string>>(tree["Texts"])) read[key] = value;
  _entries = std::move(read);
}

void Preferences::Load(const std::string& folder) {
  std::unique_lock lock(_lock);
  _entries.clear();
  _isChanged = false;
  _path = folder.empty() ? "" : folder + (_isProtected ? "/protected.preferences" : "/preferences.json");
  if (_path.empty()) return;
  std::vector<std::string> reports;
  for (const std::string& path : {_path, CopyPath(_path)}) {
    if (!Files::Exists(path)) continue;
    try {
      ReadFile(path);
      _isChanged = path != _path;  // after reading the copy, the next save restores the main file
      break;
    } catch (const std::exception& error) {
      SetAside(path);
      if (_isProtected) SetAside(KeyPath(path));
      reports.push_back("The preferences in " + path + " can't be read; the file is kept as " + path + ".damaged. " +
                        error.what());
    }
  }
  lock.unlock();  // log listeners may read preferences
  for (const std::string& report : reports) Log::Error(report);
}

// Returns the file's key, and creates it if necessary. The copy has its own key, so it can be read even if that of the
// main file is lost.
static Bytes KeyFor(const std::string& path) {
  constexpr size_t size = 32;
  if (Files::Exists(KeyPath(path))) {
    Bytes key = Files::ReadBytes(KeyPath(path));
    if (key.size() == size) return key;
  }
  Bytes key = RandomBytes(size);
  Files::Write(KeyPath(path), key, true);
  return key;
}

void Preferences::WriteFile() {
  std::unique_lock lock(_lock);
  if (!_isChanged || _path.empty()) return;
  Any integers = ValueMap(), numbers = ValueMap(), texts = ValueMap();
  for (const auto& [key, value] : _entries) {
    (value.Is<int32_t>() ? integers : value.Is<float>() ? numbers : texts).Set(key, value);
  }
  std::string text = Json::Write(ValueMap{{"Integers", integers}, {"Numbers", numbers}, {"Texts", texts}}, true);
  try {
    // One after the other, so that one of them is always complete.
    for (const std::string& path : {_path, CopyPath(_path)}) {
      _isProtected ? Files::Write(path, Encrypt(KeyFor(path), text)) : Files::Write(path, text);
    }
    _isChanged = false;
  } catch (const Error& error) {
    lock.unlock();
    Log::Error("The preferences can't be saved. " + error.Text());
  }
}

void Preferences::Save() {
  Plain().WriteFile();
  Protected().WriteFile();
}

void Preferences::Open(const std::string& folder) {
  Plain().Load(folder);
  Protected().Load(folder);
}

}  // namespace Engine
