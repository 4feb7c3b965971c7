#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class ZaphEventFacade;
struct ZaphAchievementCardContext;

// The achievements of running Zaph events whose next reward contains an item. The facade of these events owns this
// object.
class ResourceSearchZaphAchievements : public Engine::Object {
 public:
  explicit ResourceSearchZaphAchievements(ZaphEventFacade& facade);
  using Achievements = std::vector<std::shared_ptr<ZaphAchievementCardContext>>;
  Achievements GetZaphAchievementsSources(const std::string& itemId) const;
  Engine::Event<> OnReverseLookupRefresh;  // the known places may have changed

 private:
  ZaphEventFacade& _facade;
};

}  // namespace Quib
