#pragma once

#include <unordered_map>

#include "sdk/core/MountPoint.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Ads {

// What each player has been shown so far, by ad type and place: "REWARDED.totem".
using AdsUserStats = std::unordered_map<std::string, FrequencyCapping::FrequencyState>;

// One file a player. A disk that refuses, or a damaged file, costs the counts alone.
class CappingStorage : public Engine::Object {
 public:
  CappingStorage();
  void Store(const std::string& userId, const AdsUserStats& stats);
  AdsUserStats Restore(const std::string& userId) const;
  void Reset();  // all players

 private:
  MountPoint& _files;
};

}  // namespace Kestrix::Ads
