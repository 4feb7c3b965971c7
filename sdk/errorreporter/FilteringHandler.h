#pragma once

#include <mutex>

#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::ErrorReporter {

// The conditions under which a service doesn't send a record, which is a FilteredBreadcrumb or a FilteredErrorReport. A
// condition that throws filters nothing. Thread-safe.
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

// Returns the exception and then its causes.
std::vector<FilteredErrorReport::Failure> FailuresOf(std::exception_ptr exception);

}  // namespace Kestrix::ErrorReporter
