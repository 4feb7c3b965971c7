#include "source/Game/Services/ActionScheduler.h"

#include "framework/Frames/EventProxy.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using Morvent::EventProxy;

ActionScheduler::ActionScheduler() {
  EventProxy::OnUpdate.AddListener(Engine::Bind<&ActionScheduler::HandleFrame>(this));
}

void ActionScheduler::Dispose() {
  EventProxy::OnUpdate.RemoveListener(Engine::Bind<&ActionScheduler::HandleFrame>(this));
  for (const auto& action : _scheduledActions) action->IsOver = true;
}

// ---- Scheduling

std::shared_ptr<ActionScheduler::ScheduledAction> ActionScheduler::Find(std::string_view id,
                                                                        std::string_view tag) const {
  auto found = std::ranges::find_if(_scheduledActions,
                                    [&](const auto& action) { return action->Id == id && action->Tag == tag; });
  return found == _scheduledActions.end() ? nullptr : *found;
}

bool ActionScheduler::ScheduleAction(const std::string& id, const std::string& tag, double seconds,
                                     Engine::Callback<void()> onTimeOut, bool cyclic, bool unscaledDeltaTime) {
  if (!(seconds > 0) || id.empty() || tag.empty() || !onTimeOut) return false;
  auto action = Find(id, tag);
  if (!action) _scheduledActions.push_back(action = std::make_shared<ScheduledAction>());
  *action = {id, tag, seconds, seconds, std::move(onTimeOut), cyclic, unscaledDeltaTime};
  return true;
}

bool ActionScheduler::HasScheduledAction(std::string_view id, std::string_view tag) const {
  auto action = Find(id, tag);
  return action && !action->IsOver;
}

void ActionScheduler::CancelScheduledActions(std::string_view id, std::string_view tag) {
  if (auto action = Find(id, tag)) action->IsOver = true;
}

void ActionScheduler::CancelScheduledActionsByTag(std::string_view tag) {
  for (const auto& action : _scheduledActions) action->IsOver |= action->Tag == tag;
}

// ---- Counting down

void ActionScheduler::HandleFrame() {
  if (_scheduledActions.empty() || !TutorialStatus::IsOnRailsCompleted()) return;
  for (size_t i = 0; i < _scheduledActions.size(); ++i) {  // by index: callbacks may schedule more
    const auto action = _scheduledActions[i];
    if (!action->IsOver) CountDown(*action);
  }
  std::erase_if(_scheduledActions, [](const auto& action) { return action->IsOver; });
}

void ActionScheduler::CountDown(ScheduledAction& action) {
  action.RemainingSeconds -= action.UnscaledDeltaTime ? Engine::Time::UnscaledDelta() : Engine::Time::Delta();
  if (action.RemainingSeconds > 0) return;
  if (action.Cyclic) {
    action.RemainingSeconds += action.Seconds;
  } else {
    action.IsOver = true;
  }
  const auto onTimeOut = action.OnTimeOut;
  Engine::FrameClock::Call(onTimeOut);
}

}  // namespace Quib
