#pragma once

#include <unordered_map>

#include "sdk/core/MountPoint.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Ads {

// The impressions of a player by ad type and placement: "REWARDED.totem".
using AdsUserStats = std::unordered_map<std::string, FrequencyCapping::FrequencyState>;

// Stores one file per player. If the disk fails or a file is damaged, only the counts are lost.
class CappingStorage : public Engine::Object {
 public:
  CappingStorage();
  void Store(const std::string& userId, const AdsUserStats& stats);
  AdsUserStats Restore(const std::string& userId) const;
  void Reset();  // deletes the counts of all players

 private:
  MountPoint& _files;
};

}  // namespace Kestrix::Ads
