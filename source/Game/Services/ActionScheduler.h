#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

// Runs callbacks after a time of play, once or repeatedly. Nothing counts down before the first tutorial is over. For
// something that is due at a server time, use ServerAlarm.
class ActionScheduler : public Engine::Object, public Morvent::IDisposable {
 public:
  ActionScheduler();
  void Dispose() override;

  // Replaces the action with the same id and tag. Returns false if the time, a name or the callback is missing.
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
    bool IsOver = false;  // removed at the end of the frame's loop, unless it is scheduled again
  };
  std::shared_ptr<ScheduledAction> Find(std::string_view id, std::string_view tag) const;
  void HandleFrame();
  static void CountDown(ScheduledAction& action);

  std::vector<std::shared_ptr<ScheduledAction>> _scheduledActions;
};

}  // namespace Quib
