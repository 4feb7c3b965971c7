#include "engine/files/Preferences.h"

#include <filesystem>

#include "engine/core/Frame.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"

namespace Engine {

static const ApplicationPart _part(
    ApplicationPart::Place::Files, [](const ApplicationSettings& settings) { Preferences::Open(settings.Data); },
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

// ---- Files. By kind, as JSON does not tell 2 from 2.0: { "Integers": {…}, "Numbers": {…}, "Texts": {…} }

static std::string KeyPath(const std::string& path) { return path + ".key"; }

// What can't be read is kept beside, for whoever looks into it; it must not stand in the way of what is stored next.
static void SetAside(const std::string& path) {
  std::error_code ignored;
  std::filesystem::rename(path, path + ".damaged", ignored);
}

std::string Preferences::ReadFile() const {
  if (!_isProtected) return Files::ReadText(_path);
  return Unseal(Files::ReadBytes(KeyPath(_path)), Files::ReadBytes(_path));
}

void Preferences::Load(const std::string& folder) {
  std::unique_lock lock(_lock);
  _entries.clear();
  _isChanged = false;
  _path = folder.empty() ? "" : folder + (_isProtected ? "/protected.preferences" : "/preferences.json");
  if (_path.empty() || !Files::Exists(_path)) return;
  try {
    Any tree = Json::Parse(ReadFile());
    std::map<std::string, Any> read;
    for (const auto& [key, value] : FromAny<std::map<std::string, int32_t>>(tree["Integers"])) read[key] = value;
    for (const auto& [key, value] : FromAny<std::map<std::string, float>>(tree["Numbers"])) read[key] = value;
    for (const auto& [key, value] : FromAny<std::map<std::string, std::string>>(tree["Texts"])) read[key] = value;
    _entries = std::move(read);
  } catch (const std::exception& error) {
    SetAside(_path);
    if (_isProtected) SetAside(KeyPath(_path));
    std::string report = "The preferences in " + _path + " can't be read and begin anew; the file is kept as " + _path +
                         ".damaged. " + error.what();
    lock.unlock();  // who hears of it may ask for preferences
    Log::Error(report);
  }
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
    if (_isProtected) {
      if (!Files::Exists(KeyPath(_path))) {
        FileWriter key(KeyPath(_path), true);
        Bytes random = RandomBytes(32);
        key.Add({reinterpret_cast<const char*>(random.data()), random.size()});
        key.Finish();
      }
      Files::Write(_path, Seal(Files::ReadBytes(KeyPath(_path)), text));
    } else {
      Files::Write(_path, text);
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
