#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Object.h"
#include "source/Battle/BattleInstance.h"

namespace Quib::Battle {

ENUM(BattleLogItems, None = 0, PassiveSkillToggle = 1, OutOfTurnOutcomes = 2, SkillExecution = 4, ActionTimerUpdate = 8,
     StateChange = 16, TurnStart = 32, KO = 64, BattleStart = 128, BattleEnd = 256, InitializationData = 512,
     ErrorMessage = 1024, InfoMessage = 2048, All = 4095)
FLAGS(BattleLogItems)

// Logs the parts of one battle that LogItems names: events in words, and at the end a summary in JSON.
class BattleLogger : public Engine::Object {
 public:
  using BattleLogMethod = Engine::Callback<void(const std::string& message)>;
  BattleLogMethod LogMethod;       // by default the standard output
  BattleLogMethod LogErrorMethod;  // for the rules' messages; by default the standard error
  BattleLogItems LogItems = BattleLogItems::None;

  explicit BattleLogger(BattleLoggerMessageRouter& messageRouter);

  void LogInitializationData(const BattleInstance& battleInstance);
  void LogEvent(const VadovModel& vadovModel, const BaseVadovFlowEvent& flowEvent,
                const BattleInstance& battleInstance) {
    if (LogItems != BattleLogItems::None && LogMethod) WriteEvent(vadovModel, flowEvent, battleInstance);
  }
  void Log(const std::string& message);
  void LogError(const std::string& message);
  FlowEventKinds WantedEvents() const;
  static std::string LogInjectedSkills(std::span<const std::string> skills, std::string_view label);  // "" for none

 private:
  bool IsLogged(BattleLogItems item) const;
  void WriteEvent(const VadovModel& vadovModel, const BaseVadovFlowEvent& flowEvent,
                  const BattleInstance& battleInstance);
  void HandleInfoMessage(const std::string& message);
  void HandleErrorMessage(const std::string& message);
};

}  // namespace Quib::Battle
