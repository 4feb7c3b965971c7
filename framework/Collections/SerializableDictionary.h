#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Type.h"

namespace Morvent {

// Checks that there are as many keys as values. If not, the pairs can't be determined, so none is read.
inline bool DoMatch(size_t keys, size_t values) {
  if (keys == values) return true;
  Engine::Log::Error("[SerializableDictionary] " + std::to_string(keys) + " keys and " + std::to_string(values) +
                     " values: ignoring all of them");
  return false;
}

// A dictionary that authored data stores as a list of keys and a list of values. Of equal keys, the first one counts.
// Changes at run time are never saved.
template <class TKey, class TValue>
class SerializableDictionary : public Engine::OrderedMap<TKey, TValue> {
  friend bool ReadData(const Engine::Any& data, SerializableDictionary& dictionary) {
    if (!data.Is<Engine::ValueMap>()) return data.IsNone();
    Engine::FromAny(data["_serializedKeys"], dictionary._serializedKeys);
    Engine::FromAny(data["_serializedValues"], dictionary._serializedValues);
    dictionary.Rebuild();
    return true;
  }
  friend Engine::Any WriteData(const SerializableDictionary& dictionary) {
    return Engine::ValueMap{{"_serializedKeys", dictionary._serializedKeys},
                            {"_serializedValues", dictionary._serializedValues}};
  }

  void Rebuild() {
    this->clear();
    if (!DoMatch(_serializedKeys.size(), _serializedValues.size())) return;
    for (size_t i = 0; i < _serializedKeys.size(); ++i) this->emplace(_serializedKeys[i], _serializedValues[i]);
  }

  std::vector<TKey> _serializedKeys;
  std::vector<TValue> _serializedValues;
};

class StringStringDictionary : public SerializableDictionary<std::string, std::string> {};

namespace Dictionary {

// For values that data can store only inside an object.
template <class T>
struct Storage {
  T data{};
  RECORD(Storage)
};
template <class T>
DESCRIBE(Storage<T>, void, data);

// The other kind of dictionary in authored data: of equal keys, the last one counts, and changes are saved.
template <class TKey, class TValue, class TValueStorage = TValue>
class SerializableDictionary : public Engine::OrderedMap<TKey, TValue> {
 public:
  template <class Source>
  void CopyFrom(const Source& source) {
    this->clear();
    _unread = {};
    for (const auto& [key, value] : source) (*this)[key] = value;
  }

 private:
  friend bool ReadData(const Engine::Any& data, SerializableDictionary& dictionary) {
    if (!data.Is<Engine::ValueMap>()) return data.IsNone();
    if (data["m_keys"].IsNone() || data["m_values"].IsNone()) return true;
    auto keys = Engine::FromAny<std::vector<TKey>>(data["m_keys"]);
    auto values = Engine::FromAny<std::vector<TValueStorage>>(data["m_values"]);
    dictionary.clear();
    dictionary._unread = DoMatch(keys.size(), values.size()) ? Engine::Any() : data;
    if (!dictionary._unread.IsNone()) return true;
    for (size_t i = 0; i < keys.size(); ++i) dictionary[keys[i]] = Value(values[i]);
    return true;
  }
  friend Engine::Any WriteData(const SerializableDictionary& dictionary) {
    if (dictionary.empty() && !dictionary._unread.IsNone()) return dictionary._unread;
    std::vector<TKey> keys;
    std::vector<TValueStorage> values;
    for (const auto& [key, value] : dictionary) {
      keys.push_back(key);
      Value(values.emplace_back()) = value;
    }
    return Engine::ValueMap{{"m_keys", keys}, {"m_values", values}};
  }

  static auto& Value(auto& storage) {
    if constexpr (std::same_as<TValueStorage, TValue>) {
      return storage;
    } else {
      return storage.data;
    }
  }

  Engine::Any _unread;  // stored lists of different lengths; saved unchanged while the dictionary is empty
};

}  // namespace Dictionary
}  // namespace Morvent
