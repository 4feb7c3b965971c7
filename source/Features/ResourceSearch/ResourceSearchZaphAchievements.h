#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class ZaphEventFacade;
class ZaphEventInfo;
struct ZaphAchievementCardContext;

// The achievements of running Zaph events that bring an item next. The events' facade owns it.
class ResourceSearchZaphAchievements : public Engine::Object {
 public:
  explicit ResourceSearchZaphAchievements(ZaphEventFacade& facade);
  using Achievements = std::vector<std::shared_ptr<ZaphAchievementCardContext>>;
  Achievements GetZaphAchievementsSources(const std::string& itemId) const;
  Engine::Event<> OnReverseLookupRefresh;  // the places may be others now

 private:
  ZaphEventFacade& _facade;
};

}  // namespace Quib
