#include "source/Battle/BattleLogger.h"

#include <cstdio>

#include "engine/core/Error.h"

namespace Quib::Battle {

BattleLogger::BattleLogger(BattleLoggerMessageRouter& messageRouter)
    : LogMethod([](const std::string& message) { std::puts(message.c_str()); }),
      LogErrorMethod([](const std::string& message) { std::fprintf(stderr, "%s\n", message.c_str()); }) {
  messageRouter.AddLogInfoListener(Engine::Bind<&BattleLogger::HandleInfoMessage>(this));
  messageRouter.AddLogErrorListener(Engine::Bind<&BattleLogger::HandleErrorMessage>(this));
}

std::string BattleTeam::ToString() const { Engine::NotBuilt("BattleTeam::ToString"); }
std::string BattleInstanceData::ToString() const { Engine::NotBuilt("BattleInstanceData::ToString"); }
void BattleLogger::LogInitializationData(const BattleInstance& battleInstance) {
  if (LogItems == BattleLogItems::None || !LogMethod) return;
  Engine::NotBuilt("BattleLogger::LogInitializationData");
}
void BattleLogger::LogEvent(const VadovModel& vadovModel, const BaseVadovFlowEvent& flowEvent,
                            const BattleInstance& battleInstance) {
  if (LogItems == BattleLogItems::None || !LogMethod) return;
  Engine::NotBuilt("BattleLogger::LogEvent");
}
void BattleLogger::Log(const std::string& message) {
  if (LogMethod) LogMethod(message);
}
void BattleLogger::LogError(const std::string& message) {
  if (LogErrorMethod) LogErrorMethod(message);
}
FlowEventKinds BattleLogger::WantedEvents() const {
  if (LogItems == BattleLogItems::None || !LogMethod) return 0;
  Engine::NotBuilt("BattleLogger::WantedEvents");
}
std::string BattleLogger::LogInjectedSkills(std::span<const std::string> skills, std::string_view label) {
  Engine::NotBuilt("BattleLogger::LogInjectedSkills");
}
void BattleLogger::HandleInfoMessage(const std::string& message) {
  if ((LogItems & BattleLogItems::InfoMessage) != BattleLogItems::None)
    LogError("\n[Battle Log Info] " + message + "\n");
}
void BattleLogger::HandleErrorMessage(const std::string& message) {
  if ((LogItems & BattleLogItems::ErrorMessage) != BattleLogItems::None)
    LogError("\n[Battle Log Error] " + message + "\n");
}

}  // namespace Quib::Battle
