#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib::Client {

class Request;

// The requests whose callers still wait, in four lists. A tag counts the requests of one caller.
class PrioritizationQueue {
 public:
  NESTED_ENUM(RequestQueue, Low = -1, Default = 0, High = 1, Immediate = 2);
  using RequestList = std::vector<std::shared_ptr<Request>>;  // in the order of submission
  using ListsByPriority = std::map<RequestQueue, RequestList, std::greater<>>;

  PrioritizationQueue();

  void Add(std::shared_ptr<Request> request, RequestQueue queue, int32_t tag);
  bool Remove(const Request& request);          // false: the request was not there
  RequestList GetListByPriority() const;        // the requests of all four lists
  const RequestList& GetPriorityQueue() const;  // the highest list that holds any
  int32_t CountPendingRequestByTag(int32_t tag) const;
  void Reset();  // invalidates and drops all
  const ListsByPriority& Queue() const { return _queue; }

 private:
  ListsByPriority _queue;  // always all four
  std::map<int32_t, int32_t> _tags;
};

}  // namespace Quib::Client
