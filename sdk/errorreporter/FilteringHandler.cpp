#include "sdk/errorreporter/FilteringHandler.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/errorreporter/ErrorReporterService.h"

namespace Kestrix::ErrorReporter {

template <class Record>
void FilteringHandler<Record>::AddIgnoredFilter(Condition condition) {
  std::lock_guard lock(_lock);
  _typeDedicatedFilters.push_back(std::move(condition));
}
template <class Record>
void FilteringHandler<Record>::AddIgnoredFilter(const std::string& key, ValueCondition condition) {
  std::lock_guard lock(_lock);
  _genericFiltersByKey[key].push_back(std::move(condition));
}
template <class Record>
void FilteringHandler<Record>::RemoveAllIgnoredFilters(const std::string& key) {
  std::lock_guard lock(_lock);
  _genericFiltersByKey.erase(key);
}

static bool Meets(const std::string& key, const std::function<bool()>& condition) {
  try {
    return condition();
  } catch (...) {
    KestrixServiceFactory::GetService<ErrorReporterLogger>().LogWarning(
        "Failed filtering for " + key + ". No filter will be applied.\n" + Engine::ErrorText(std::current_exception()));
    return false;
  }
}

template <class Record>
bool FilteringHandler<Record>::ShouldBeFilteredOut(const Record& record) const {
  std::unique_lock lock(_lock);
  auto conditions = _typeDedicatedFilters;  // copied, since a condition may take long or call this object
  auto conditionsByKey = _genericFiltersByKey;
  lock.unlock();

  auto meets = [&](const Condition& condition) { return Meets("the record", [&] { return condition(record); }); };
  return std::ranges::any_of(conditions, meets) || std::ranges::any_of(conditionsByKey, [&](const auto& entry) {
           return Meets(entry.first, [&] {
             Engine::Any value = record.GetValue(entry.first);
             return std::ranges::any_of(entry.second, [&](const auto& condition) { return condition(value); });
           });
         });
}

template class FilteringHandler<FilteredBreadcrumb>;
template class FilteringHandler<FilteredErrorReport>;

// ---- The values of a record

template <class Record>
using Values = std::unordered_map<std::string_view, Engine::Any (*)(const Record&)>;

template <class Record>
static Engine::Any ValueOf(const Record& record, const Values<Record>& values, const std::string& key) {
  auto found = values.find(key);
  if (found == values.end()) throw Engine::KeyNotFoundError("Unsupported key " + key, key);
  return found->second(record);
}

Engine::Any FilteredBreadcrumb::GetValue(const std::string& key) const {
  using Record = FilteredBreadcrumb;
  static const Values<Record> values{
      {"breadcrumb", [](const Record& record) { return Engine::Any(record); }},
      {"breadcrumb.message", [](const Record& record) { return Engine::Any(record.Message); }},
      {"breadcrumb.type", [](const Record& record) { return Engine::Any(record.Type); }},
      {"breadcrumb.metadata", [](const Record& record) { return Engine::Any(record.Metadata); }},
      {"breadcrumb.timestamp", [](const Record& record) { return Engine::Any(record.Timestamp); }}};
  return ValueOf(*this, values, key);
}

template <auto Member>
static Engine::Any First(const FilteredErrorReport& report) {
  return report.Failures.empty() ? Engine::Any() : Engine::Any(report.Failures.front().*Member);
}
template <auto Member>
static Engine::Any Each(const FilteredErrorReport& report) {
  std::vector<std::string> each;
  for (const auto& failure : report.Failures) each.push_back(failure.*Member);
  return each;
}

// Values of reports can also be accessed by "event": "event.message".
Engine::Any FilteredErrorReport::GetValue(const std::string& key) const {
  using Record = FilteredErrorReport;
  static const Values<Record> values{
      {"report", [](const Record& record) { return Engine::Any(record); }},
      {"report.message", &First<&Failure::Message>},
      {"report.messages", &Each<&Failure::Message>},
      {"report.type", &First<&Failure::Type>},
      {"report.types", &Each<&Failure::Type>},
      {"report.class", &First<&Failure::Class>},
      {"report.classes", &Each<&Failure::Class>},
      {"report.stacktrace", &First<&Failure::Stacktrace>},
      {"report.stacktraces", &Each<&Failure::Stacktrace>},
      {"report.context", [](const Record& record) { return Engine::Any(record.Context); }},
      {"report.groupingid", [](const Record& record) { return Engine::Any(record.GroupingId); }},
      {"report.severity", [](const Record& record) { return Engine::Any(record.Severity); }}};
  static const std::string event = "event", metadata = "report.metadata.";

  std::string name = key.starts_with(event) ? "report" + key.substr(event.size()) : key;
  if (!name.starts_with(metadata)) return ValueOf(*this, values, name);
  auto category = MetadataPerCategory.find(name.substr(metadata.size()));
  return category == MetadataPerCategory.end() ? Engine::ValueMap() : category->second;
}

std::vector<FilteredErrorReport::Failure> FailuresOf(std::exception_ptr exception) {
  std::vector<FilteredErrorReport::Failure> failures;
  auto add = [&](const std::exception& error) {
    failures.push_back({.Message = error.what(), .Type = "error", .Class = Engine::FullTypeName(typeid(error))});
  };
  while (exception) {
    try {
      std::rethrow_exception(std::exchange(exception, nullptr));
    } catch (const Engine::Error& error) {
      add(error);
      exception = error.Inner;
    } catch (const std::exception& error) { add(error); } catch (...) {
      failures.push_back({.Message = "unknown error", .Type = "error"});
    }
  }
  return failures;
}

}  // namespace Kestrix::ErrorReporter
