#include "source/Features/AllianceWars/AllianceWarsFacade.h"

#include "engine/core/Error.h"

namespace Quib {

std::shared_ptr<AllianceWarsEventData> AllianceWarsFacade::GetCurrentEventData() const {
  Engine::NotBuilt("AllianceWarsFacade::GetCurrentEventData");
}
int64_t AllianceWarsFacade::GetCurrentPhaseEndTimestamp() const {
  Engine::NotBuilt("AllianceWarsFacade::GetCurrentPhaseEndTimestamp");
}
std::shared_ptr<WarGroupStateInfo> AllianceWarsFacade::GetWarGroupStateInfo() const {
  Engine::NotBuilt("AllianceWarsFacade::GetWarGroupStateInfo");
}
bool AllianceWarsFacade::IsCharacterDefending(const std::string&, const std::string&) const {
  Engine::NotBuilt("AllianceWarsFacade::IsCharacterDefending");
}
void AllianceWarsFacade::SetViewingNode(WarNodeStateInfo&, bool) {
  Engine::NotBuilt("AllianceWarsFacade::SetViewingNode");
}
void AllianceWarsFacade::ResendLastNodeBusyState() { Engine::NotBuilt("AllianceWarsFacade::ResendLastNodeBusyState"); }
void AllianceWarsFacade::EvaluatePhaseChanged() { Engine::NotBuilt("AllianceWarsFacade::EvaluatePhaseChanged"); }
void AllianceWarsFacade::UpdateWarLog(bool) { Engine::NotBuilt("AllianceWarsFacade::UpdateWarLog"); }
void AllianceWarsFacade::UpdateAssignedNode(const std::string&) {
  Engine::NotBuilt("AllianceWarsFacade::UpdateAssignedNode");
}
float AllianceWarsFacade::GetCharacterCurrentPercentageHp(const GICharacterAttributeData&,
                                                          const std::vector<std::shared_ptr<TotemBuffData>>&) {
  Engine::NotBuilt("AllianceWarsFacade::GetCharacterCurrentPercentageHp");
}

}  // namespace Quib
