#include "source/Features/Tower/Screen/EnduranceTowerHubViewModel.h"

#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerHubViewModel, InitializableViewModel, Events, IsEmpty);

void EnduranceTowerHubViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<EnduranceTowerFacade>()->OnEnduranceTowerCacheEvaluationUpdated.Add(
      Engine::Bind<&EnduranceTowerHubViewModel::ShowTowers>(this));
  ShowTowers();
}

void EnduranceTowerHubViewModel::OnHide() {
  The<EnduranceTowerFacade>()->OnEnduranceTowerCacheEvaluationUpdated.Remove(
      Engine::Bind<&EnduranceTowerHubViewModel::ShowTowers>(this));
  Events = {};
  InitializableViewModel::OnHide();
}

void EnduranceTowerHubViewModel::ShowTowers() {
  auto events = The<EnduranceTowerFacade>()->GetSortedActiveEventInfos();
  IsEmpty = events.empty();
  Events = RecyclerContext{.Elements = std::move(events), .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
}

}  // namespace Quib
