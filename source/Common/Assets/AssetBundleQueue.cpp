#include "source/Common/Assets/AssetBundleQueue.h"

namespace Quib {

void AssetBundleQueue::AddToQueue(const BundleEntryRef& bundleEntry, bool top) {
  RemoveFromQueue(*bundleEntry);
  _entries[bundleEntry->LocalPath] = _content.insert(top ? _content.begin() : _content.end(), bundleEntry);
  TotalDownloadSize += bundleEntry->Size;
  ++InitialCount;
  BundleType = bundleEntry->Status;
}

bool AssetBundleQueue::RemoveFromQueue(const BundleEntry& bundleEntry) {
  auto entry = _entries.find(bundleEntry.LocalPath);
  if (entry == _entries.end()) return false;
  _content.erase(entry->second);
  _entries.erase(entry);
  return true;
}

BundleEntryRef AssetBundleQueue::GetNextBundleEntry() {
  if (IsEmpty()) return nullptr;
  BundleEntryRef next = _content.front();
  RemoveFromQueue(*next);
  IsDone = false;
  CurrentDownloadedSize += next->Size;
  ++DownloadedCount;
  return next;
}

void AssetBundleQueue::Reset() {
  _content.clear();
  _entries.clear();
  IsDone = false;
  TotalDownloadSize = CurrentDownloadedSize = 0;
}

}  // namespace Quib
