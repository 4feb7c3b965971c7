#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib::Client {

class Request;

// The requests whose callers are still waiting, in four lists by priority. Tags count the requests of each caller.
class PrioritizationQueue {
 public:
  NESTED_ENUM(RequestQueue, Low = -1, Default = 0, High = 1, Immediate = 2);
  using RequestList = std::vector<std::shared_ptr<Request>>;  // in the order of submission
  using ListsByPriority = std::map<RequestQueue, RequestList, std::greater<>>;

  PrioritizationQueue();

  void Add(std::shared_ptr<Request> request, RequestQueue queue, int32_t tag);
  bool Remove(const Request& request);          // false if it wasn't in the queue
  RequestList GetListByPriority() const;        // all requests, the highest priority first
  const RequestList& GetPriorityQueue() const;  // the non-empty list with the highest priority
  int32_t CountPendingRequestByTag(int32_t tag) const;
  void Reset();  // invalidates and removes all requests
  const ListsByPriority& Queue() const { return _queue; }

 private:
  ListsByPriority _queue;  // always all four
  std::map<int32_t, int32_t> _tags;
};

}  // namespace Quib::Client
