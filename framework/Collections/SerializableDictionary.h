#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Type.h"

namespace Morvent {

// Lists of keys and values that don't match: nobody can tell which value belongs to which key, so none is read.
inline bool DoMatch(size_t keys, size_t values) {
  if (keys == values) return true;
  Engine::Log::Error("[SerializableDictionary] " + std::to_string(keys) + " keys and " + std::to_string(values) +
                     " values: none is read");
  return false;
}

// A dictionary in authored data: there a list of keys and a list of values. The first of equal keys counts. What
// changes while the game runs is never saved.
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

// For values that data can only hold inside an object of their own.
template <class T>
struct Storage {
  T data{};
  RECORD(Storage)
};
template <class T>
DESCRIBE(Storage<T>, void, data);

// The other dictionary in authored data: the last of equal keys counts, and saving writes what it holds by then.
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

  Engine::Any _unread;  // stored lists that don't match: saving leaves them as they are
};

}  // namespace Dictionary
}  // namespace Morvent
