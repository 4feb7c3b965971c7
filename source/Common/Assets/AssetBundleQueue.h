#pragma once

#include <list>
#include <unordered_map>

#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

// Bundles that wait for their download, the first one next.
class AssetBundleQueue {
 public:
  bool IsDone = false;  // its end was reported; false again once an entry is taken
  BundleEntry::Statuses BundleType = BundleEntry::Statuses::DoNotDownload;  // of the entry added last
  // Bytes since the last reset: of all that were added, and of all that were taken. One added again counts again.
  int64_t TotalDownloadSize = 0, CurrentDownloadedSize = 0;
  int32_t InitialCount = 0, DownloadedCount = 0;  // added and taken ever

  int32_t Count() const { return int32_t(_content.size()); }
  bool IsEmpty() const { return _content.empty(); }
  void AddToQueue(const BundleEntryRef& bundleEntry, bool top);
  bool RemoveFromQueue(const BundleEntry& bundleEntry);  // by its name; false if it wasn't there
  BundleEntryRef GetNextBundleEntry();                   // removes it from the queue; null if the queue is empty
  void Reset();

 private:
  std::list<BundleEntryRef> _content;
  std::unordered_map<std::string, std::list<BundleEntryRef>::iterator> _entries;  // by name
};

}  // namespace Quib
