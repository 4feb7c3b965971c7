#pragma once

#include <mutex>

#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::ErrorReporter {

// The conditions under which a service keeps a record to itself: a FilteredBreadcrumb or a FilteredErrorReport. One
// that fails keeps nothing back. Any thread.
template <class Record>
class FilteringHandler {
 public:
  using Condition = std::function<bool(const Record&)>;
  using ValueCondition = IErrorReporterApi::ValueCondition;

  void AddIgnoredFilter(Condition condition);
  void AddIgnoredFilter(const std::string& key, ValueCondition condition);
  void RemoveAllIgnoredFilters(const std::string& key);
  bool ShouldBeFilteredOut(const Record& record) const;

 private:
  mutable std::mutex _lock;
  std::vector<Condition> _typeDedicatedFilters;
  Engine::OrderedMap<std::string, std::vector<ValueCondition>> _genericFiltersByKey;
};

extern template class FilteringHandler<FilteredBreadcrumb>;
extern template class FilteringHandler<FilteredErrorReport>;

// The exception, then what has caused it.
std::vector<FilteredErrorReport::Failure> FailuresOf(std::exception_ptr exception);

}  // namespace Kestrix::ErrorReporter
