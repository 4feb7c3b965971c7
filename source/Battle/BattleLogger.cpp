#include "source/Battle/BattleLogger.h"

#include <cstdio>

#include "engine/core/Error.h"

namespace Quib::Battle {

BattleTeam::UILogInfoEvent BattleTeam::GadgetsUILogInfoEvent;
BattleTeam::UILogInfoEvent BattleTeam::SynergiesUILogInfoEvent;

BattleLogger::BattleLogger(BattleLoggerMessageRouter& messageRouter)
    : LogMethod([](const std::string& message) { std::puts(message.c_str()); }),
      LogErrorMethod([](const std::string& message) { std::fprintf(stderr, "%s\n", message.c_str()); }) {
  messageRouter.AddLogInfoListener(Engine::Bind<&BattleLogger::HandleInfoMessage>(this));
  messageRouter.AddLogErrorListener(Engine::Bind<&BattleLogger::HandleErrorMessage>(this));
}

void BattleTeam::UILogInfoEvent::Add(UILogInfo handler) { Engine::NotBuilt("BattleTeam::UILogInfoEvent::Add"); }
void BattleTeam::UILogInfoEvent::Remove(const UILogInfo& handler) {
  Engine::NotBuilt("BattleTeam::UILogInfoEvent::Remove");
}
std::string BattleTeam::UILogInfoEvent::Ask(const std::string& characterId, const std::string& otherwise) const {
  Engine::NotBuilt("BattleTeam::UILogInfoEvent::Ask");
}
std::string BattleTeam::ToString() const { Engine::NotBuilt("BattleTeam::ToString"); }
std::string BattleInstanceData::ToString() const { Engine::NotBuilt("BattleInstanceData::ToString"); }
void BattleLogger::LogInitializationData(const BattleInstance& battleInstance) {
  Engine::NotBuilt("BattleLogger::LogInitializationData");
}
void BattleLogger::LogEvent(const VadovModel& vadovModel, const BaseVadovFlowEvent& flowEvent,
                            const BattleInstance& battleInstance) {
  Engine::NotBuilt("BattleLogger::LogEvent");
}
void BattleLogger::Log(const std::string& message) { Engine::NotBuilt("BattleLogger::Log"); }
void BattleLogger::LogError(const std::string& message) { Engine::NotBuilt("BattleLogger::LogError"); }
FlowEventKinds BattleLogger::WantedEvents() const { Engine::NotBuilt("BattleLogger::WantedEvents"); }
std::string BattleLogger::LogInjectedSkills(std::span<const std::string> skills, std::string_view label) {
  Engine::NotBuilt("BattleLogger::LogInjectedSkills");
}
void BattleLogger::HandleInfoMessage(const std::string& message) {
  Engine::NotBuilt("BattleLogger::HandleInfoMessage");
}
void BattleLogger::HandleErrorMessage(const std::string& message) {
  Engine::NotBuilt("BattleLogger::HandleErrorMessage");
}

}  // namespace Quib::Battle
