#include "client/PrioritizationQueue.h"

#include "client/Request.h"

namespace Quib::Client {

PrioritizationQueue::PrioritizationQueue() {
  for (RequestQueue priority : Engine::EnumValues<RequestQueue>()) _queue[priority];
}

void PrioritizationQueue::Add(std::shared_ptr<Request> request, RequestQueue queue, int32_t tag) {
  request->Tag = tag;
  ++_tags[tag];
  _queue[queue].push_back(std::move(request));
}

bool PrioritizationQueue::Remove(const Request& request) {
  for (auto& [priority, list] : _queue) {
    auto found = std::find_if(list.begin(), list.end(), [&](const auto& queued) { return queued.get() == &request; });
    if (found == list.end()) continue;
    --_tags[request.Tag];
    list.erase(found);
    return true;
  }
  return false;
}

PrioritizationQueue::RequestList PrioritizationQueue::GetListByPriority() const {
  RequestList all;
  for (const auto& [priority, list] : _queue) all.insert(all.end(), list.begin(), list.end());
  return all;
}

const PrioritizationQueue::RequestList& PrioritizationQueue::GetPriorityQueue() const {
  for (const auto& [priority, list] : _queue) {
    if (!list.empty()) return list;
  }
  return _queue.at(RequestQueue::Low);
}

int32_t PrioritizationQueue::CountPendingRequestByTag(int32_t tag) const {
  auto count = _tags.find(tag);
  return count == _tags.end() ? 0 : count->second;
}

void PrioritizationQueue::Reset() {
  RequestList all = GetListByPriority();
  for (auto& [priority, list] : _queue) list.clear();
  _tags.clear();
  for (const auto& request : all) request->Invalidate();
}

}  // namespace Quib::Client
