#pragma once

#include <memory>

#include "engine/core/Error.h"
#include "source/Features/Alliance/AllianceEnumerations.h"

namespace Quib {

class SetUiStatesCommand;

// The player's alliance.
class AllianceFacade : public Engine::Object {
 public:
  bool IsPlayerInAlliance() const { Engine::NotBuilt("AllianceFacade::IsPlayerInAlliance"); }
  virtual std::string GetCurrentAllianceId() const {  // "": he is in none
    Engine::NotBuilt("AllianceFacade::GetCurrentAllianceId");
  }
  virtual ERoleInAlliance GetPlayerRoleInAlliance() const {  // Unknown: he is in none
    Engine::NotBuilt("AllianceFacade::GetPlayerRoleInAlliance");
  }
  std::shared_ptr<SetUiStatesCommand> GetOpenAllianceUIDeepLink() const {  // to his alliance, or to one for him
    Engine::NotBuilt("AllianceFacade::GetOpenAllianceUIDeepLink");
  }
  void OpenAllianceUI() { Engine::NotBuilt("AllianceFacade::OpenAllianceUI"); }
  void ProcessPlayerAlliance() {  // he may have joined or left one
    Engine::NotBuilt("AllianceFacade::ProcessPlayerAlliance");
  }
  void RequestRefreshedAlliance() { Engine::NotBuilt("AllianceFacade::RequestRefreshedAlliance"); }

 protected:
  AllianceFacade() = default;
};

}  // namespace Quib
