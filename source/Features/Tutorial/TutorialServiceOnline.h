#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class TutorialGroupsController;
class TutorialMarkersController;
struct TutorialStepEntry;

// The tutorial out of its bundle, and what the server learns of it.
class TutorialServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Done = Engine::Callback<void()>;
  void Initialize() override { Engine::NotBuilt("TutorialServiceOnline::Initialize"); }

  bool OnRailsTutorialCompleted() const { Engine::NotBuilt("TutorialServiceOnline::OnRailsTutorialCompleted"); }
  Engine::Ref<TutorialGroupsController> GetGroupsController() const {  // none before the content is there
    Engine::NotBuilt("TutorialServiceOnline::GetGroupsController");
  }
  Engine::Ref<TutorialMarkersController> GetMarkersController() const {
    Engine::NotBuilt("TutorialServiceOnline::GetMarkersController");
  }
  void RequestTutorialStepStart(const Step& /*step*/) {
    Engine::NotBuilt("TutorialServiceOnline::RequestTutorialStepStart");
  }
  void RequestTutorialStepComplete(const Step& /*step*/, int32_t /*index*/, bool /*isSkipping*/) {
    Engine::NotBuilt("TutorialServiceOnline::RequestTutorialStepComplete");
  }
  void RequestTutorialStepSkip(const Step& /*step*/, Done /*skipped*/) {
    Engine::NotBuilt("TutorialServiceOnline::RequestTutorialStepSkip");
  }
  void RequestTutorialCompletion(Done /*told*/) {
    Engine::NotBuilt("TutorialServiceOnline::RequestTutorialCompletion");
  }
  bool IsFtueStage(const std::string& /*stageId*/) const { Engine::NotBuilt("TutorialServiceOnline::IsFtueStage"); }
};

}  // namespace Quib
