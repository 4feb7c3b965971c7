#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/core/Type.h"

namespace Kestrix {

// Reads the members of a JSON object. A null value, an empty list and a negative int32_t count as missing.
struct JsonUtils {
  static bool HasNoKeyOrNull(const Engine::Any& node, std::string_view key) { return node[key].IsNone(); }

  // T is int32_t, double, bool, std::string (accepts any value), DateTime (seconds since 1970), or a list of these or
  // of Any.
  template <class T>
  static std::optional<T> Find(const Engine::Any& node, std::string_view key) {
    Engine::Any value = node[key];
    if (value.IsNone()) return {};
    T read;
    Read(value, read);
    if constexpr (std::same_as<T, int32_t>) {
      if (read < 0) return {};
    } else if constexpr (requires { typename T::allocator_type; } && !std::same_as<T, std::string>) {
      if (read.empty()) return {};
    }
    return read;
  }
  template <class T>
  static T Get(const Engine::Any& node, std::string_view key) {  // throws ArgumentError if it is missing
    if (auto found = Find<T>(node, key)) return std::move(*found);
    throw Engine::ArgumentError("A JSON member is missing.", std::string(key));
  }
  template <class T>
  static T Get(const Engine::Any& node, std::string_view key, T otherwise) {
    return Find<T>(node, key).value_or(std::move(otherwise));
  }
  static Engine::ValueMap GetDictionaryProperties(const Engine::Any& node, std::string_view key);  // lists or texts

 private:
  template <class T>
  static void Read(const Engine::Any& value, T& target) {
    target = Engine::FromAny<T>(value);
  }
  template <class T>
  static void Read(const Engine::Any& value, std::vector<T>& target) {
    value.Table()->Each(value.Data(), [&](const Engine::Any&, const Engine::Any& element) {
      T read{};
      Read(element, read);
      target.push_back(std::move(read));
    });
  }
  static void Read(const Engine::Any& value, std::string& target);
  static void Read(const Engine::Any& value, Engine::DateTime& target);
};

struct TextUtils {
  static std::string_view Trim(std::string_view text);  // removes whitespace at both ends
  // Accepts all number formats used in settings: "1,234.5", "1e3", "¤5", and "(12)" or "12-" for negative numbers. Any
  // other text gives 0.
  static double ParseNumber(std::string_view text);
};

struct DateTimeExt {
  static std::string SerializeDateTime(Engine::DateTime date) { return date.Text("o"); }
  static std::optional<Engine::DateTime> DeserializeDateTime(std::string_view text);  // logs an error if invalid
  static int64_t NowUnixTime();
  static int64_t NowUnixTimeMillis();
  static Engine::DateTime FromUnixTime(int64_t seconds) { return Engine::DateTime::FromUnixSeconds(double(seconds)); }
  static int64_t ToUnixTime(Engine::DateTime date);  // rounded; a local date is treated as UTC
  static int64_t ToUnixTimeMillis(Engine::DateTime date);
  // True if at most `seconds` have passed since `then`. False for a time in the future, which was stored by a wrong
  // clock.
  static bool IsRecent(Engine::DateTime then, double seconds, Engine::DateTime now = Engine::Time::Utc());
  static std::string LongToMinutes(int64_t milliseconds);  // "02:05", without the hours
};

// The program's command line arguments: "-name" or "--name", with or without a value after it.
struct CommandLineArgsProvider {
  static bool Contains(const std::string& key) { return Arguments().contains(key); }
  static std::string GetArgument(const std::string& key);  // "" if missing or without a value
  static std::vector<std::string> GetArguments();

 private:
  static Engine::OrderedMap<std::string, std::string> Arguments();
};

struct IdGenerator {
  static std::string GetUniqueId();  // 32 hexadecimal digits
};

}  // namespace Kestrix
