#pragma once

#include "source/Features/Crates/CrateInjectionEventInfo.h"

namespace Quib {

// Which events put other things into crates now.
class CrateInjectionFacade : public Engine::Object {
 public:
  Engine::Event<> OnCrateInjectionInfoChanged;
  const std::vector<CrateInjectionEventInfo>& GetCrateInjectionInfo() const {
    Engine::NotBuilt("CrateInjectionFacade::GetCrateInjectionInfo");
  }
  const CrateInjectionEventInfo* GetMostRelevantEventInfo() const {  // null: none
    Engine::NotBuilt("CrateInjectionFacade::GetMostRelevantEventInfo");
  }
  void RequestCrateInjectionInfo() {  // at most once a minute
    Engine::NotBuilt("CrateInjectionFacade::RequestCrateInjectionInfo");
  }
  void ForceRequestCrateInjectionInfo() { Engine::NotBuilt("CrateInjectionFacade::ForceRequestCrateInjectionInfo"); }
  void StartRequestRoutine() {  // asks every two minutes
    Engine::NotBuilt("CrateInjectionFacade::StartRequestRoutine");
  }
  void StopRequestRoutine() { Engine::NotBuilt("CrateInjectionFacade::StopRequestRoutine"); }

 protected:
  CrateInjectionFacade() = default;
};

}  // namespace Quib
