#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

// Calls somebody after a while of play, or again and again. Nothing counts down before the first tutorial is over. What
// has to happen at a time of the server is a ServerAlarm.
class ActionScheduler : public Engine::Object, public Morvent::IDisposable {
 public:
  ActionScheduler();
  void Dispose() override;

  // Takes the place of the action of that id and tag. False without a time, a name or a callback.
  bool ScheduleAction(const std::string& id, const std::string& tag, double seconds, Engine::Callback<void()> onTimeOut,
                      bool cyclic = false, bool unscaledDeltaTime = false);
  bool HasScheduledAction(std::string_view id, std::string_view tag) const;
  void CancelScheduledActions(std::string_view id, std::string_view tag);
  void CancelScheduledActionsByTag(std::string_view tag);

 private:
  struct ScheduledAction {
    std::string Id, Tag;
    double Seconds = 0, RemainingSeconds = 0;
    Engine::Callback<void()> OnTimeOut;
    bool Cyclic = false, UnscaledDeltaTime = false;
    bool IsOver = false;  // removed at the end of the frame's pass, unless it is scheduled anew
  };
  std::shared_ptr<ScheduledAction> Find(std::string_view id, std::string_view tag) const;
  void HandleFrame();
  static void CountDown(ScheduledAction& action);

  std::vector<std::shared_ptr<ScheduledAction>> _scheduledActions;
};

}  // namespace Quib
