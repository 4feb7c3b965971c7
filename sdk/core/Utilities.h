#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/core/Type.h"

namespace Kestrix {

// Reads the members of a JSON object. A JSON null counts as missing, and so does an empty list and a negative int32_t.
struct JsonUtils {
  static bool HasNoKeyOrNull(const Engine::Any& node, std::string_view key) { return node[key].IsNone(); }

  // int32_t, double, bool, std::string (any value's text), DateTime (seconds since 1970), lists of these or of Any.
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
  static T Get(const Engine::Any& node, std::string_view key) {  // ArgumentError when it is missing
    if (auto found = Find<T>(node, key)) return std::move(*found);
    throw Engine::ArgumentError("A JSON member is missing.", std::string(key));
  }
  template <class T>
  static T Get(const Engine::Any& node, std::string_view key, T otherwise) {
    return Find<T>(node, key).value_or(std::move(otherwise));
  }
  static Engine::ValueMap GetDictionaryProperties(const Engine::Any& node, std::string_view key);  // lists, else texts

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
  static std::string_view Trim(std::string_view text);  // blanks and line ends around it
  // Every way in which settings write a number: "1,234.5", "1e3", "¤5", "(12)" and "12-" below zero. Any other text is
  // 0.
  static double ParseNumber(std::string_view text);
};

struct DateTimeExt {
  static std::string SerializeDateTime(Engine::DateTime date) { return date.Text("o"); }
  static std::optional<Engine::DateTime> DeserializeDateTime(std::string_view text);  // a log line when it is none
  static int64_t NowUnixTime();
  static int64_t NowUnixTimeMillis();
  static Engine::DateTime FromUnixTime(int64_t seconds) { return Engine::DateTime::FromUnixSeconds(double(seconds)); }
  static int64_t ToUnixTime(Engine::DateTime date);  // to the nearest; a local date counts as if it were UTC
  static int64_t ToUnixTimeMillis(Engine::DateTime date);
  // Whether so many seconds at most have passed since then. Not for a time after now: it is of a clock that was ahead.
  static bool IsRecent(Engine::DateTime then, double seconds, Engine::DateTime now = Engine::Time::Utc());
  static std::string LongToMinutes(int64_t milliseconds);  // "02:05", hours left out
};

// The arguments that the program was started with: "-name" or "--name", with a value behind it or none.
struct CommandLineArgsProvider {
  static bool Contains(const std::string& key) { return Arguments().contains(key); }
  static std::string GetArgument(const std::string& key);  // "": none, or no value
  static std::vector<std::string> GetArguments();

 private:
  static Engine::OrderedMap<std::string, std::string> Arguments();
};

struct IdGenerator {
  static std::string GetUniqueId();  // 32 hexadecimal digits
};

}  // namespace Kestrix
