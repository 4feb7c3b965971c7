#include "engine/core/DateTime.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

using Days = std::chrono::sys_days;

static constexpr int64_t _second = 10'000'000;
static constexpr int64_t _day = 24 * 3600 * _second;
static constexpr Days _firstDay = std::chrono::year(1) / 1 / 1;
static constexpr int64_t _unixStart = -_firstDay.time_since_epoch().count() * _day;
static constexpr int64_t _fileStart = (Days(std::chrono::year(1601) / 1 / 1) - _firstDay).count() * _day;
static constexpr int64_t _end = (Days(std::chrono::year(10000) / 1 / 1) - _firstDay).count() * _day;

static constexpr std::array<const char*, 12> _months = {"January",   "February", "March",    "April",
                                                        "May",       "June",     "July",     "August",
                                                        "September", "October",  "November", "December"};
static constexpr std::array<const char*, 7> _weekdays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                         "Thursday", "Friday", "Saturday"};

static int64_t TicksOf(double seconds) {
  return std::isnan(seconds) ? 0 : int64_t(std::clamp(std::round(seconds * 1e7), -9.2e18, 9.2e18));
}
TimeSpan TimeSpan::Seconds(double s) { return {TicksOf(s)}; }

// ---- The calendar

DateTime DateTime::Of(const DateParts& parts, DateKind kind) {
  auto day = std::chrono::year(parts.Year) / parts.Month / parts.Day;
  bool isTime = parts.Hour >= 0 && parts.Hour < 24 && parts.Minute >= 0 && parts.Minute < 60 && parts.Second >= 0 &&
                parts.Second < 60 && parts.Ticks >= 0 && parts.Ticks < _second;
  if (parts.Month < 1 || parts.Day < 1 || parts.Year < 1 || parts.Year > 9999 || !day.ok() || !isTime) {
    throw OutOfRangeError("This date doesn't exist.");
  }
  return {(Days(day) - _firstDay).count() * _day + (parts.Hour * 3600 + parts.Minute * 60 + parts.Second) * _second +
              parts.Ticks,
          kind};
}

DateParts DateTime::Parts() const {
  int64_t days = Ticks >= 0 ? Ticks / _day : (Ticks + 1) / _day - 1;
  int64_t rest = Ticks - days * _day;
  Days at = _firstDay + std::chrono::days(days);
  std::chrono::year_month_day date(at);
  int64_t seconds = rest / _second;
  return {int(date.year()),
          int32_t(unsigned(date.month())),
          int32_t(unsigned(date.day())),
          int32_t(seconds / 3600),
          int32_t(seconds / 60 % 60),
          int32_t(seconds % 60),
          rest % _second,
          int32_t(std::chrono::weekday(at).c_encoding())};
}

DateTime DateTime::FromUnixSeconds(double seconds) {
  int64_t ticks = std::clamp(TicksOf(seconds), -_unixStart, _end - 1 - _unixStart);
  return {_unixStart + ticks, DateKind::Utc};
}
double DateTime::UnixSeconds() const { return double(Ticks - _unixStart) / 1e7; }
int64_t DateTime::FileTime() const { return ToUtc().Ticks - _fileStart; }

static int64_t UnixMoment(int64_t ticks) { return int64_t(std::floor(double(ticks - _unixStart) / double(_second))); }

DateTime DateTime::ToLocal() const {
  if (Kind == DateKind::Local) return *this;
  time_t moment = UnixMoment(Ticks);
  tm local{};
  if (!localtime_r(&moment, &local)) return {Ticks, DateKind::Local};
  return {Ticks + local.tm_gmtoff * _second, DateKind::Local};
}

DateTime DateTime::ToUtc() const {
  if (Kind == DateKind::Utc) return *this;
  DateParts parts = Parts();
  tm local{};
  local.tm_year = parts.Year - 1900;
  local.tm_mon = parts.Month - 1;
  local.tm_mday = parts.Day;
  local.tm_hour = parts.Hour;
  local.tm_min = parts.Minute;
  local.tm_sec = parts.Second;
  local.tm_isdst = -1;
  return {_unixStart + int64_t(mktime(&local)) * _second + parts.Ticks, DateKind::Utc};
}

DateTime DateTime::AddMonths(int32_t months) const {
  DateParts parts = Parts();
  auto month = std::chrono::year(parts.Year) / parts.Month + std::chrono::months(months);
  parts.Year = int(month.year());
  parts.Month = int32_t(unsigned(month.month()));
  parts.Day = std::min(parts.Day, int32_t(unsigned((month / std::chrono::last).day())));
  return Of(parts, Kind);
}

// ---- Patterns

namespace {
struct PatternPart {
  char Letter;  // 0 for literal text
  int Count;
  std::string Plain;
};
}  // namespace

static std::vector<PatternPart> ReadPattern(std::string_view pattern, std::string_view letters) {
  std::vector<PatternPart> parts;
  auto addPlain = [&](std::string_view text) {
    if (parts.empty() || parts.back().Letter) parts.push_back({0, 0, ""});
    parts.back().Plain += text;
  };
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    if (c == '\\' && i + 1 < pattern.size()) {
      addPlain(pattern.substr(++i, 1));
    } else if (c == '\'' || c == '"') {
      size_t end = std::min(pattern.find(c, i + 1), pattern.size());
      addPlain(pattern.substr(i + 1, end - i - 1));
      i = end;
    } else if (letters.find(c) != std::string_view::npos) {
      size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      parts.push_back({c, int(end - i), ""});
      i = end - 1;
    } else if (c != '%') {  // "%d" is a single letter, not the name of a standard pattern
      addPlain(pattern.substr(i, 1));
    }
  }
  return parts;
}

static std::vector<PatternPart> ReadDatePattern(std::string_view pattern) {
  static constexpr std::pair<char, std::string_view> named[] = {{'o', "yyyy-MM-ddTHH:mm:ss.fffffffK"},
                                                                {'O', "yyyy-MM-ddTHH:mm:ss.fffffffK"},
                                                                {'s', "yyyy-MM-ddTHH:mm:ss"},
                                                                {'u', "yyyy-MM-dd HH:mm:ssZ"},
                                                                {'r', "ddd, dd MMM yyyy HH:mm:ss 'GMT'"},
                                                                {'R', "ddd, dd MMM yyyy HH:mm:ss 'GMT'"},
                                                                {'d', "MM/dd/yyyy"},
                                                                {'D', "dddd, dd MMMM yyyy"},
                                                                {'t', "HH:mm"},
                                                                {'T', "HH:mm:ss"},
                                                                {'g', "MM/dd/yyyy HH:mm"},
                                                                {'G', "MM/dd/yyyy HH:mm:ss"}};
  if (pattern.size() == 1) {
    auto found = std::ranges::find(named, pattern[0], &std::pair<char, std::string_view>::first);
    if (found == std::end(named)) throw FormatError("'" + std::string(pattern) + "' isn't a date format.");
    pattern = found->second;
  }
  return ReadPattern(pattern, "yMdHhmsfFtKz");
}

static std::string Padded(int64_t number, int width) {
  std::string digits = std::to_string(number);
  return digits.size() < size_t(width) ? std::string(size_t(width) - digits.size(), '0') + digits : digits;
}

static std::string Fraction(int64_t ticks, int count) { return Padded(ticks, 7).substr(0, size_t(count)); }

static std::string ZoneText(const DateTime& date, int count) {
  int64_t minutes = (date.Ticks - date.ToUtc().Ticks) / _second / 60;
  std::string text = (minutes < 0 ? "-" : "+") + Padded(std::abs(minutes) / 60, std::min(count, 2));
  return count < 3 ? text : text + ":" + Padded(std::abs(minutes) % 60, 2);
}

static std::string NameOf(std::string_view monthOrDay, bool isShort) {
  return std::string(monthOrDay.substr(0, isShort ? 3 : monthOrDay.size()));
}

std::string DateTime::Text(std::string_view pattern) const {
  DateParts parts = Parts();
  std::string text;
  for (const auto& [letter, count, plain] : ReadDatePattern(pattern)) {
    switch (letter) {
      case 0:
        text += plain;
        break;
      case 'y':
        text += count <= 2 ? Padded(parts.Year % 100, count) : Padded(parts.Year, count);
        break;
      case 'M':
        text += count < 3 ? Padded(parts.Month, count) : NameOf(_months[size_t(parts.Month - 1)], count == 3);
        break;
      case 'd':
        text += count < 3 ? Padded(parts.Day, count) : NameOf(_weekdays[size_t(parts.Weekday)], count == 3);
        break;
      case 'H':
        text += Padded(parts.Hour, std::min(count, 2));
        break;
      case 'h':
        text += Padded((parts.Hour + 11) % 12 + 1, std::min(count, 2));
        break;
      case 'm':
        text += Padded(parts.Minute, std::min(count, 2));
        break;
      case 's':
        text += Padded(parts.Second, std::min(count, 2));
        break;
      case 'f':
        text += Fraction(parts.Ticks, count);
        break;
      case 'F': {  // drops trailing zeros, and the decimal point if nothing follows it
        std::string digits = Fraction(parts.Ticks, count);
        digits.resize(digits.find_last_not_of('0') + 1);
        if (digits.empty() && text.ends_with('.')) text.pop_back();
        text += digits;
        break;
      }
      case 't':
        text += std::string(parts.Hour < 12 ? "AM" : "PM").substr(0, size_t(std::min(count, 2)));
        break;
      case 'K':
        text += Kind == DateKind::Utc ? "Z" : Kind == DateKind::Local ? ZoneText(*this, 3) : "";
        break;
      case 'z':
        text += Kind == DateKind::Utc ? ZoneText({Ticks, Kind}, count) : ZoneText({Ticks, DateKind::Local}, count);
        break;
    }
  }
  return text;
}

// ---- Reading dates

namespace {
struct DateReader {
  std::string_view Rest;
  DateParts Parts;
  bool IsAfternoon = false, IsHalfDay = false;
  std::optional<int64_t> Zone;  // minutes

  bool Take(std::string_view text) {
    if (!Rest.starts_with(text)) return false;
    Rest.remove_prefix(text.size());
    return true;
  }
  template <class T>
  bool Number(T& target, int minDigits, int maxDigits) {
    size_t count = 0;
    int64_t value = 0;
    while (count < size_t(maxDigits) && count < Rest.size() && Rest[count] >= '0' && Rest[count] <= '9') {
      value = value * 10 + (Rest[count++] - '0');
    }
    if (count < size_t(minDigits)) return false;
    Rest.remove_prefix(count);
    target = T(value);
    return true;
  }
  template <size_t N>
  int Name(const std::array<const char*, N>& names, bool isShort) {  // returns 1 for the first name, 0 for none
    for (size_t i = 0; i < N; ++i) {
      const std::string name = NameOf(names[i], isShort);
      if (CompareText(Rest.substr(0, name.size()), name, true) != 0) continue;
      Rest.remove_prefix(name.size());
      return int(i) + 1;
    }
    return 0;
  }
  bool ReadZone() {
    if (Take("Z")) {
      Zone = 0;
      return true;
    }
    bool isWest = Rest.starts_with('-');
    if (!isWest && !Rest.starts_with('+')) return false;
    Rest.remove_prefix(1);
    int64_t hours = 0, minutes = 0;
    if (!Number(hours, 1, 2)) return false;
    Take(":");
    Number(minutes, 2, 2);
    Zone = (hours * 60 + minutes) * (isWest ? -1 : 1);
    return true;
  }
  bool ReadFraction(int minDigits, int maxDigits) {
    size_t before = Rest.size();
    if (!Number(Parts.Ticks, minDigits, maxDigits)) return false;
    for (size_t digits = before - Rest.size(); digits < 7; ++digits) Parts.Ticks *= 10;
    return true;
  }
  bool Read(const PatternPart& part) {
    int count = std::min(part.Count, 2);
    switch (part.Letter) {
      case 0: {
        std::string_view plain = part.Plain;
        if (Take(plain)) return true;
        if (!plain.ends_with('.')) return false;  // the fraction may be missing, with its decimal point
        return Take(plain.substr(0, plain.size() - 1)) && (Rest.empty() || !std::isdigit(uint8_t(Rest[0])));
      }
      case 'y':
        if (!Number(Parts.Year, part.Count > 2 ? 4 : count, part.Count > 2 ? 4 : 2)) return false;
        if (part.Count <= 2) Parts.Year += Parts.Year < 50 ? 2000 : 1900;
        return true;
      case 'M':
        if (part.Count < 3) return Number(Parts.Month, count, 2);
        Parts.Month = Name(_months, part.Count == 3);
        return Parts.Month > 0;
      case 'd':
        return part.Count < 3 ? Number(Parts.Day, count, 2) : Name(_weekdays, part.Count == 3) > 0;
      case 'h':
        IsHalfDay = true;
        [[fallthrough]];
      case 'H':
        return Number(Parts.Hour, count, 2);
      case 'm':
        return Number(Parts.Minute, count, 2);
      case 's':
        return Number(Parts.Second, count, 2);
      case 'f':
        return ReadFraction(part.Count, part.Count);
      case 'F':
        ReadFraction(0, part.Count);
        Rest.remove_prefix(std::min(Rest.find_first_not_of("0123456789"), Rest.size()));  // finer than a tick
        return true;
      case 't':
        IsAfternoon = Rest.starts_with('P') || Rest.starts_with('p');
        Rest.remove_prefix(std::min(Rest.size(), size_t(count)));
        return true;
      case 'K':
        return Rest.empty() || ReadZone();
      default:
        return ReadZone();
    }
  }
};
}  // namespace

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  if (pattern == "o" || pattern == "O") {  // also accepts fewer digits, or a date alone
    auto date = Parse(text, "yyyy-MM-ddTHH:mm:ss.FFFFFFFK");
    return date ? date : Parse(text, "yyyy-MM-dd");
  }
  DateReader reader;
  reader.Rest = text;
  for (const PatternPart& part : ReadDatePattern(pattern)) {
    if (!reader.Read(part)) return std::nullopt;
  }
  if (!reader.Rest.empty()) return std::nullopt;
  if (reader.IsHalfDay) reader.Parts.Hour = reader.Parts.Hour % 12 + (reader.IsAfternoon ? 12 : 0);
  try {
    DateTime date = Of(reader.Parts);
    if (!reader.Zone) return date;
    date = {date.Ticks - *reader.Zone * 60 * _second, DateKind::Utc};
    return text.ends_with('Z') ? date : date.ToLocal();
  } catch (const OutOfRangeError&) { return std::nullopt; }
}

// ---- Spans

std::string TimeSpan::Text(std::string_view pattern) const {
  uint64_t ticks = Ticks < 0 ? -uint64_t(Ticks) : uint64_t(Ticks);
  auto seconds = int64_t(ticks / _second);
  auto rest = int64_t(ticks % _second);
  int64_t days = seconds / 86400;
  if (pattern == "c") {
    std::string text = Ticks < 0 ? "-" : "";
    if (days > 0) text += std::to_string(days) + ".";
    text += Padded(seconds / 3600 % 24, 2) + ":" + Padded(seconds / 60 % 60, 2) + ":" + Padded(seconds % 60, 2);
    return rest == 0 ? text : text + "." + Padded(rest, 7);
  }
  std::string text;
  for (const auto& [letter, count, plain] : ReadPattern(pattern, "dhmsf")) {
    text += letter == 'd'   ? Padded(days, count)
            : letter == 'h' ? Padded(seconds / 3600 % 24, count)
            : letter == 'm' ? Padded(seconds / 60 % 60, count)
            : letter == 's' ? Padded(seconds % 60, count)
            : letter == 'f' ? Fraction(rest, count)
                            : plain;
  }
  return text;
}

// ---- Data

bool ReadData(const Any& data, DateTime& target) {
  const std::string* text = data.As<std::string>();
  auto date = text ? DateTime::Parse(*text) : std::nullopt;
  if (date) target = *date;
  return date.has_value();
}
bool ReadData(const Any& data, TimeSpan& target) {
  double seconds = 0;
  if (!ReadNumber(data, seconds)) return false;
  target = TimeSpan::Seconds(seconds);
  return true;
}
Any WriteData(const DateTime& value) { return value.Text(); }
Any WriteData(const TimeSpan& value) { return value.Seconds(); }

}  // namespace Engine
